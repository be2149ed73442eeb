import { watchEffect } from 'vue'
import { interceptBack } from './backButton'
import { usePage } from './usePage'

/**
 * While `isActive` is true and this page is on top, the back button runs `handler` instead of
 * leaving the page. With `covers`, it closes something that lies over the page.
 */
export function useBackButton(isActive: () => unknown, handler: () => void, covers = false) {
  const { isOnTop } = usePage()
  watchEffect((onCleanup) => {
    if (isActive() && isOnTop()) onCleanup(interceptBack(handler, covers))
  })
}
