import type { PageQuery } from './types'

/** '/pages/zw/index?id=1&name=a%20b' gives the path 'pages/zw/index' and the raw query texts. */
export function parseAddress(address: string): { path: string; query: PageQuery } {
  const mark = address.indexOf('?')
  const path = mark < 0 ? address : address.slice(0, mark)
  const query: PageQuery = {}
  for (const pair of mark < 0 ? [] : address.slice(mark + 1).split('&')) {
    if (!pair) continue
    const equals = pair.indexOf('=')
    const name = equals < 0 ? pair : pair.slice(0, equals)
    query[name] = equals < 0 ? '' : pair.slice(equals + 1)
  }
  return { path: path.replace(/^\//, ''), query }
}

/** Decodes a query value; a text that was never encoded, such as "100%", stays as it is. */
export function decodeQueryValue(value = ''): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
