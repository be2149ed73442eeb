import {
  apiHost,
  cdnBaseUrl,
  computerVersionUrl,
  h5BaseUrl,
  storageHosts,
  toolDomains,
  websiteUrl,
} from '@/config/settings'

/** Only https, except on the app's own machine, as in development. */
const originsOf = (addresses: string[]) =>
  addresses
    .map((address) => new URL(address, location.href))
    .filter(({ protocol, hostname }) => protocol === 'https:' || hostname === location.hostname)
    .map(({ origin }) => origin)

/** The content host has web tools. */
const pageOrigins = originsOf([apiHost, h5BaseUrl, websiteUrl, computerVersionUrl, cdnBaseUrl])
const storageOrigins = originsOf(storageHosts)

function parsed(address: string): URL | undefined {
  try {
    return new URL(address)
  } catch {
    return undefined
  }
}

/** Whether a web page is the vendor's own. Only such a page gets the session or the microphone. */
export function isVendorPage(address: string): boolean {
  const url = parsed(address)
  if (!url) return false
  const isIn = (domain: string) => `.${url.hostname}`.endsWith(`.${domain}`)
  return pageOrigins.includes(url.origin) || (url.protocol === 'https:' && toolDomains.some(isIn))
}

/** Whether showing a picture tells no stranger what its address contains. */
export const isTrustedPicture = (address: string): boolean =>
  address.startsWith('data:') ||
  isVendorPage(address) ||
  storageOrigins.includes(parsed(address)?.origin ?? '')
