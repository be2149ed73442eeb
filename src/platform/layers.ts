import { markRaw, shallowReactive, type Component } from 'vue'
import { interceptBack } from './pages/backButton'

interface Layer {
  key: number
  name: string
  /** Nothing while its code is loading. */
  view?: Component
  props: object
  close: (result?: unknown) => void
}

/** What LayerHost.vue shows between the pages and the dialogs; the last one is on top. */
export const layers = shallowReactive<Layer[]>([])
let count = 0

/**
 * Covers the pages with a dark full-screen view, such as the camera, whose code loads when it is
 * first used. Resolves to what the view sends with its event `close`, or to nothing when the back
 * button has closed it. Rejects when its code can't be loaded.
 */
export function openLayer<T>(
  name: string,
  load: () => Promise<{ default: Component }>,
  props: object = {},
): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    const release = interceptBack(() => layer.close())
    const layer: Layer = shallowReactive({
      key: (count += 1),
      name,
      props,
      close(result) {
        release()
        const at = layers.indexOf(layer)
        if (at >= 0) layers.splice(at, 1)
        resolve(result as T | undefined)
      },
    })
    layers.push(layer)
    load().then(
      (module) => (layer.view = markRaw(module.default)),
      (error) => {
        reject(error)
        layer.close()
      },
    )
  })
}
