import { shallowReactive, toRaw } from 'vue'

/**
 * The phone's back button closes what lies on top: first a dialog or sheet, then the page.
 * Whatever can be closed that way registers here while it is open.
 */
const layers = shallowReactive<Array<{ close: () => void; covers: boolean }>>([])

/**
 * While registered, the back button runs `close` instead of leaving the page. With `covers`, it
 * closes something that lies over the page, and not only a state of the page itself.
 */
export function interceptBack(close: () => void, covers = true): () => void {
  const layer = { close, covers }
  // What is typed in a sheet may change the state of the page beneath it. Read without tracking,
  // because effects call this.
  const cover = covers ? -1 : toRaw(layers).findIndex((other) => other.covers)
  if (cover < 0) layers.push(layer)
  else layers.splice(cover, 0, layer)
  return () => {
    const at = layers.indexOf(layer)
    if (at >= 0) layers.splice(at, 1)
  }
}

export const hasLayer = () => layers.length > 0
/** What lies over the page, if anything does: a dialog, a sheet, or a view such as the camera. */
export const topCover = (): unknown => layers.findLast(({ covers }) => covers)
export const closeTopLayer = () => layers.at(-1)?.close()
