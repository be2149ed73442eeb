import { relaunch, replacePage } from '@/platform/pages'

const home = '/pages/index/index'
/** The redirect left by deleting an account; the next teacher should not be sent there. */
const accountPage = '/pages/my/info/index'

/** Opens the page that required the sign-in, or else the home page. */
export function continueAfterLogin(redirect: string) {
  if (!redirect || redirect === accountPage) return relaunch(home)
  return firstThatWorks(
    () => replacePage(redirect),
    // `replacePage` rejects tab pages.
    () => relaunch(redirect),
    () => relaunch(home),
  )
}

export const restartAt = (redirect: string) =>
  firstThatWorks(
    () => relaunch(redirect || home),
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
