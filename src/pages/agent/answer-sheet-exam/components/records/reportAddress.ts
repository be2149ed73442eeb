import { decodeQueryValue } from '@/platform/pages'
import { isVendorPage } from '@/utils/account/vendorHosts'

/**
 * The vendor's page that shows the report of a card; empty for any other address. Anybody can send a
 * link that opens the scanner with one.
 */
export function reportBaseUrl(h5Url = ''): string {
  const address = /^https?%3a/i.test(h5Url) ? decodeQueryValue(h5Url) : h5Url
  const isPlain = /^https?:\/\/[^/:?#]+(:\d+)?(\/[^?#]*)?$/i.test(address)
  return isPlain && isVendorPage(address) ? address : ''
}

/** The app's page that shows the report of one card. */
export function reportPage(base: string, examConfigId: string, submissionId: string) {
  const query = `examConfigId=${encodeURIComponent(examConfigId)}&submissionId=${encodeURIComponent(submissionId)}`
  return `/pages/agent/html/index?htmlUrl=${encodeURIComponent(`${base}?${query}`)}` as const
}
