import { topPage } from '@/platform/pages'
import { deviceKey } from '@/platform/storage'

/** The whole address of the page that was left to sign in: `redirect` only names the page. */
const leftKey = deviceKey<string>('leftToSignIn')
/** It has closed, but the page beneath still listens to it. */
let left: ReturnType<typeof topPage>

/** The address of the sign-in page that leads back to the page on top. */
export function signInAddress(): string {
  left = topPage()
  if (!left || left.route.path === 'pages/index/index') return '/pages/login/index'
  leftKey.set(left.address)
  return `/pages/login/index?redirect=/${left.route.path}`
}

/** Where `redirect` leads: to the page as it was left, if that is the one. */
export function leftToSignIn(redirect: string) {
  const address = leftKey.get()
  if (address?.split('?')[0] !== redirect) return { address: redirect }
  return { address, page: left?.address === address ? left : undefined }
}

/** For another teacher, who was never there. */
export function forgetLeftPage() {
  leftKey.remove()
  left = undefined
}
