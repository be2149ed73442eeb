import {
  apiHost,
  cdnBaseUrl,
  computerVersionUrl,
  h5BaseUrl,
  toolDomains,
  websiteUrl,
} from '@/config/settings'
import { useUserStore } from '@/stores/modules/user'

/** The content host has web tools. Only https, except on the app's own machine, as in development. */
const vendorOrigins = [apiHost, h5BaseUrl, websiteUrl, computerVersionUrl, cdnBaseUrl]
  .map((address) => new URL(address, location.href))
  .filter(({ protocol, hostname }) => protocol === 'https:' || hostname === location.hostname)
  .map(({ origin }) => origin)

export function isVendorPage(address: string): boolean {
  try {
    const { origin, protocol, hostname } = new URL(address)
    const isIn = (domain: string) => `.${hostname}`.endsWith(`.${domain}`)
    return vendorOrigins.includes(origin) || (protocol === 'https:' && toolDomains.some(isIn))
  } catch {
    return false
  }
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
