import { h5BaseUrl } from '@/config/settings'

/** With the time in it, the same address loads the page again. */
export function wrongBookAddress(path: string, values: Record<string, string> = {}): string {
  const query = Object.entries({ token: '', ...values, _t: String(Date.now()) })
  return `${h5BaseUrl}${path}?${query.map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&')}`
}
