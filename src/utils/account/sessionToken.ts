import { decodeQueryValue } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { isVendorPage } from './vendorHosts'

/*
 * The vendor's web pages learn who the teacher is from `token` in their address. The address of a page
 * of the app stays in the browser's history and in the host's log, where the session would outlive
 * signing out. So there `token` is empty, and `<WebPage>` fills it in.
 */

const hasToken = (address: string) => /[?&]token=/.test(address)
const withToken = (address: string, token: string) =>
  `${address}${address.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`

/** Asks for the session to be filled in, unless the page is a stranger's. */
export const askForSession = (address: string): string =>
  isVendorPage(address) && !hasToken(address) ? withToken(address, '') : address

/** The address as the web page gets it. */
export function fillInSession(address: string): string {
  if (!isVendorPage(address)) return address
  const token = encodeURIComponent(useUserStore().token)
  return address.replace(/([?&]token=)(?=[&#]|$)/, (name) => name + token)
}

/** Empties `token` in an address of the app, also in that of a web page which it contains. */
export const withoutSession = (address: string): string =>
  address.replace(/([?&]([^=&]+)=)([^&]*)/g, (_, start: string, name: string, value: string) => {
    if (name === 'token') return start
    return (
      start + (isVendorPage(decodeQueryValue(value)) ? value.replace(filledToken, '$1') : value)
    )
  })

/** In an address that may be encoded. */
const filledToken = /((?:[?&]|%3F|%26)token(?:=|%3D))(?:(?!%26|%23)[^&#])*/gi

/** The path of a mini program's page, which keeps a token of its own. */
export function withSessionToken(path: string): string {
  const { token } = useUserStore()
  return !path || !token || hasToken(path) ? path : withToken(path, token)
}
