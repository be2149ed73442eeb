import { onScopeDispose, shallowRef, type Ref } from 'vue'

/** A browser's own bars change the height too, but never by as much as a keyboard. */
const lowestKeyboard = 120

/**
 * What a keyboard that lies over the page leaves free, as on an iPhone; nothing while none does.
 * Elsewhere the page itself gets smaller.
 */
export function useVisibleArea(): Ref<{ top: number; height: number } | undefined> {
  const area = shallowRef<{ top: number; height: number }>()
  const viewport = window.visualViewport
  function measure() {
    const { scale, height, offsetTop: top } = viewport!
    const isCovered = document.documentElement.clientHeight - height * scale > lowestKeyboard
    area.value = isCovered ? { top, height } : undefined
  }
  for (const event of ['resize', 'scroll']) {
    viewport?.addEventListener(event, measure)
    onScopeDispose(() => viewport?.removeEventListener(event, measure))
  }
  return area
}
