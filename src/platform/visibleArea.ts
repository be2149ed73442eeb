import { onScopeDispose, shallowRef, type Ref } from 'vue'

/** The browser's toolbars also change the viewport's height, but by less than any keyboard. */
const minKeyboardHeight = 120

/**
 * The area left visible by a keyboard that overlays the page, as on an iPhone; otherwise undefined.
 * Other phones resize the page instead.
 */
export function useVisibleArea(): Ref<{ top: number; height: number } | undefined> {
  const area = shallowRef<{ top: number; height: number }>()
  const viewport = window.visualViewport
  function measure() {
    const { scale, height, offsetTop: top } = viewport!
    const isCovered = document.documentElement.clientHeight - height * scale > minKeyboardHeight
    area.value = isCovered ? { top, height } : undefined
  }
  for (const event of ['resize', 'scroll']) {
    viewport?.addEventListener(event, measure)
    onScopeDispose(() => viewport?.removeEventListener(event, measure))
  }
  return area
}
