import { onPageShow } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'

/**
 * For work that goes with its page: tells, as the page closes, whether the teacher has left it. An
 * expired session closes pages, too, and those beneath only when she has signed in again.
 */
export function useLeaving(): () => boolean {
  const user = useUserStore()
  let { token } = user
  onPageShow(() => ({ token } = user))
  return () => user.isLogin && user.token === token
}
