import { markRaw, shallowReactive, watch, type Component } from 'vue'
import { interceptBack } from './pages/backButton'

interface Layer {
  key: number
  name: string
  /** Undefined while its code is loading. */
  view?: Component
  props: object
  close: (result?: unknown) => void
}

/** What LayerHost.vue shows between the pages and the dialogs; the last one is on top. */
export const layers = shallowReactive<Layer[]>([])
let count = 0

/**
 * Covers the pages with a lazily loaded full-screen view, such as the camera. Resolves to the
 * payload of the view's `close` event, or to undefined when the back button closed it. Rejects when
 * its code cannot be loaded.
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

/** Resolves when none covers the pages any more. */
export async function layersClosed() {
  const change = () => new Promise((resolve) => watch(() => layers.length, resolve, { once: true }))
  while (layers.length) await change()
}
