import type { Session } from '@/api/account/auth'
import { relaunch, replacePage } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { signInDetailsKey } from './signInDetails'

const home = '/pages/index/index'
/** Left by deleting the account: whoever signs in next has no business there. */
const accountPage = '/pages/my/info/index'

export function startSession(session: Session) {
  useUserStore().setLoginInfo(session)
  signInDetailsKey.remove()
}

/** Leads to where the teacher came from, else home. */
export function continueAfterLogin(redirect: string) {
  if (!redirect || redirect === accountPage) return relaunch(home)
  return firstThatWorks(
    () => replacePage(redirect),
    // A tab page takes nobody's place.
    () => relaunch(redirect),
    () => relaunch(home),
  )
}

export const restartAt = (redirect: string) =>
  firstThatWorks(
    () => relaunch(redirect || home),
    () => relaunch(home),
  )

async function firstThatWorks(...ways: Array<() => Promise<unknown>>) {
  for (const way of ways) {
    try {
      await way()
      return
    } catch {
      // The address may come from outside, and name no page of the app.
    }
  }
}
