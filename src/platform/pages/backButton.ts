import { shallowReactive } from 'vue'

/**
 * The phone's back button closes what lies on top: first a dialog or sheet, then the page.
 * Whatever can be closed that way registers here while it is open.
 */
const handlers = shallowReactive<Array<() => void>>([])

/** While registered, the back button runs `handler` instead of leaving the page. */
export function interceptBack(handler: () => void): () => void {
  handlers.push(handler)
  return () => {
    const at = handlers.lastIndexOf(handler)
    if (at >= 0) handlers.splice(at, 1)
  }
}

export const hasLayer = () => handlers.length > 0
export const closeTopLayer = () => handlers.at(-1)?.()
