import { relaunch, replacePage } from '@/platform/pages'
import { leftToSignIn } from '@/utils/account/signInAddress'

const home = '/pages/index/index'
/** The redirect left by deleting an account; the next teacher should not be sent there. */
const accountPage = '/pages/my/info/index'

/** Opens the page that required the sign-in, or else the home page. */
export function continueAfterLogin(redirect: string) {
  if (!redirect || redirect === accountPage) return relaunch(home)
  const { address, page } = leftToSignIn(redirect)
  return firstThatWorks(
    () => replacePage(address, { reopens: page }),
    // `replacePage` rejects tab pages.
    () => relaunch(address),
    () => relaunch(home),
  )
}

export const restartAt = (redirect: string) =>
  firstThatWorks(
    () => relaunch(leftToSignIn(redirect).address || home),
    () => relaunch(home),
  )

async function firstThatWorks(...attempts: Array<() => Promise<unknown>>) {
  for (const attempt of attempts) {
    try {
      await attempt()
      return
    } catch {
      // The redirect is untrusted and may not be a page of the app.
    }
  }
}
