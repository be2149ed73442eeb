import { apiHost, computerVersionUrl, h5BaseUrl, websiteUrl } from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'

/** Only https origins, except the app's own, as in local development. */
const vendorOrigins = [apiHost, h5BaseUrl, websiteUrl, computerVersionUrl]
  .map((address) => new URL(address, location.href).origin)
  .filter((origin) => origin.startsWith('https:') || origin === location.origin)

function isVendorPage(address: string): boolean {
  const [place] = address.split(/[?#]/)
  return vendorOrigins.some((origin) => `${place}/`.startsWith(`${origin}/`))
}

/** Adds the session token to an address that the app built itself, unless it already has one. */
export function withSessionToken(address: string): string {
  const { token } = useUserStore()
  if (!address || !token || /[?&]token=/.test(address)) return address
  return `${address}${address.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}`
}

/**
 * Adds the session token only for the vendor's own origins. Use it for addresses from the service,
 * which may point anywhere.
 */
export const appendSessionToken = (address: string): string =>
  isVendorPage(address) ? withSessionToken(address) : address
