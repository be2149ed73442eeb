import { computed, watchEffect } from 'vue'
import { interceptBack } from './backButton'
import { usePage } from './usePage'

/**
 * While `isActive` is true and this page is on top, the back button runs `handler` instead of
 * leaving the page; without one, it does nothing. With `covers`, it closes something that lies over
 * the page.
 */
export function useBackButton(
  isActive: () => unknown,
  handler: () => void = () => {},
  covers = false,
) {
  const { isOnTop } = usePage()
  // What becomes active later comes first, whatever else changes meanwhile.
  const isHandled = computed(() => Boolean(isActive()) && isOnTop())
  watchEffect((onCleanup) => {
    if (isHandled.value) onCleanup(interceptBack(handler, covers))
  })
}
