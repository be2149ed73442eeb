import { watchEffect } from 'vue'
import { interceptBack } from './backButton'
import { usePage } from './usePage'

/**
 * The back button runs `handler` instead of leaving the page, for as long as `isWanted` says so. A
 * page that was opened on top has the button to itself.
 */
export function useBackButton(isWanted: () => unknown, handler: () => void) {
  const { isOnTop } = usePage()
  watchEffect((onCleanup) => {
    if (isWanted() && isOnTop()) onCleanup(interceptBack(handler))
  })
}
