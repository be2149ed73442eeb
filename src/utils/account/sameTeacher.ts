import { useUserStore } from '@/stores/modules/user'

/**
 * For a change that waits for its turn: what you get says, once that has come, whether the teacher who
 * made it is still signed in. Another one's account must not get it.
 */
export function sameTeacher() {
  const user = useUserStore()
  const id = user.userInfo?.id
  return () => user.userInfo?.id === id
}
