import { apiHost, computerVersionUrl, h5BaseUrl, websiteUrl } from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'

/** Without https only on the app's own address, as when everything runs on one machine. */
const makersOrigins = [apiHost, h5BaseUrl, websiteUrl, computerVersionUrl]
  .map((address) => new URL(address, location.href).origin)
  .filter((origin) => origin.startsWith('https:') || origin === location.origin)

function isMakersPage(address: string): boolean {
  const [place] = address.split(/[?#]/)
  return makersOrigins.some((origin) => `${place}/`.startsWith(`${origin}/`))
}

/** Signs the teacher in on a page that gets its address from the app; one with a token keeps it. */
export function withSessionToken(address: string): string {
  const { token } = useUserStore()
  if (!address || !token || /[?&]token=/.test(address)) return address
  return `${address}${address.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`
}

/**
 * For web pages about to be shown. Their addresses come from the service and may lead anywhere: only
 * the maker's own pages learn the token.
 */
export const appendSessionToken = (address: string): string =>
  isMakersPage(address) ? withSessionToken(address) : address
