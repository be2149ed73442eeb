import { ref, shallowRef, type Ref } from 'vue'
import type { PictureBox } from '@/api/words/wordResults'
import {
  drag,
  normalSize,
  pinch,
  pointAt,
  showBox,
  wordDistance,
  type Frame,
  type Point,
  type Zoom,
} from './rules/zoom'

/**
 * Two fingers enlarge the sheet, and one then moves it. At its normal size it scrolls. It stands at
 * the beginning of `scroller`.
 */
export function useZoom(
  scroller: Readonly<Ref<HTMLElement | null>>,
  sheet: Readonly<Ref<HTMLElement | null>>,
) {
  const zoom = shallowRef<Readonly<Zoom>>(normalSize)
  /** Between two gestures: to tell the browser in the middle of one would hold it up. */
  const isEnlarged = ref(false)
  /** What the fingers are doing. */
  const gesture = ref<'drag' | 'pinch'>()
  /** The point of the sheet under the finger, or between the two. */
  let grip: Point = { x: 0, y: 0 }
  let spread = 0

  const measure = (): Frame => ({
    // Neither is changed by the zoom.
    width: sheet.value!.offsetWidth,
    length: sheet.value!.offsetHeight,
    top: scroller.value!.scrollTop,
    height: scroller.value!.clientHeight,
  })

  function locate(touches: TouchList) {
    const [first, second = first] = touches
    const { left, top } = scroller.value!.getBoundingClientRect()
    return {
      middle: {
        x: (first.clientX + second.clientX) / 2 - left,
        y: (first.clientY + second.clientY) / 2 - top + scroller.value!.scrollTop,
      },
      distance: Math.hypot(first.clientX - second.clientX, first.clientY - second.clientY),
    }
  }

  /** Also when one of two fingers is lifted: the other goes on from where it is. */
  function begin({ touches }: TouchEvent) {
    gesture.value = undefined
    isEnlarged.value = zoom.value.scale > 1
    if (!touches.length) return
    const { middle, distance } = locate(touches)
    grip = pointAt(zoom.value, middle)
    spread = distance
  }

  function move(event: TouchEvent) {
    const { touches } = event
    const isPinch = touches.length > 1
    if (!isPinch && zoom.value.scale === 1) return
    if (event.cancelable) event.preventDefault()
    gesture.value = isPinch ? 'pinch' : 'drag'
    const frame = measure()
    const { middle, distance } = locate(touches)
    if (!isPinch) return void (zoom.value = drag(zoom.value, grip, middle, frame))
    display(pinch(zoom.value, grip, middle, spread ? distance / spread : 1, frame))
    spread = distance
  }

  /** At the normal size the page scrolls, and takes over what is left of the offset. */
  function display(next: Zoom) {
    const isNormal = next.scale === 1
    if (isNormal) scroller.value!.scrollTop -= next.y
    zoom.value = isNormal ? normalSize : next
  }

  function show(box: PictureBox) {
    if (zoom.value.scale > 1) return void (zoom.value = showBox(zoom.value, box, measure()))
    const top = Math.max(0, box.top - wordDistance.top)
    scroller.value?.scrollTo({ top, behavior: 'smooth' })
  }

  return { zoom, isEnlarged, gesture, begin, move, show }
}
