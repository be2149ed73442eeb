/*
 * Moves the zoom ref back by the time passed since the call, not by counting steps.
 */
import type { Ref } from 'vue'
import { useSteps } from './animation'
import { noZoom, resettingZoom, type Zoom } from './zoom'

/** Gives the function that leads back to no zoom. */
export function useZoomReset(zoom: Ref<Zoom>) {
  let start: { zoom: Zoom; time: number } | undefined
  const animateResetZoom = useSteps(() => {
    zoom.value = resettingZoom(start!.zoom, Date.now() - start!.time)
    // Compares identity, so `zoom` has to be a shallowRef: a deep ref would return a proxy.
    if (zoom.value === noZoom) start = undefined
    return !!start
  })

  return function resetZoom() {
    if (start) return
    start = { zoom: zoom.value, time: Date.now() }
    animateResetZoom()
  }
}
