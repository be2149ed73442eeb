/**
 * Redacts secrets from monitoring reports. URLs lose their query; fields with a sensitive name lose
 * their value, both in objects and in text: JSON (nested or truncated too), queries, headers and
 * log lines.
 */
const removed = '***'

const secretNames =
  'token|passw(?:or)?d|pwd|secret|signature|credential|authorization|cookie|policy|' +
  'access[-_]?(?:key|id)|(?:sms|wx|auth|verify|verification)[-_]?code|密码|验证码'

const secretName = new RegExp(secretNames, 'i')
/** A sensitive name and the separator before its value; `code` matches only as a whole word. */
const secretField = new RegExp(
  `(?:(?:${secretNames})[\\w-]{0,40}|\\bcode)\\\\*["']?\\s{0,9}(?:[:=：]|%3[ad])\\s{0,9}`,
  'gi',
)
const webToken = /\beyJ[\w-]+\.[\w-]+(?:\.[\w-]*)?/g
/** An address or path up to its query or fragment, and what follows. */
const addressQuery =
  /((?:\b[a-z][a-z\d+.-]{0,20}:\\?\/\\?)?\/[^\s"'<>?#\\]*)(?:[?#][^\s"'<>\\]*)?/gi

export function withoutSecrets<T>(value: T): T {
  if (typeof value === 'string') return cleanText(value) as T
  if (Array.isArray(value)) return value.map(withoutSecrets) as T
  if (value === null || typeof value !== 'object') return value
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => {
      const secret = secretName.test(name) || (name === 'code' && typeof field !== 'number')
      return [name, secret ? removed : withoutSecrets(field)]
    }),
  ) as T
}

function cleanText(text: string): string {
  const plain = text.replace(addressQuery, '$1').replace(webToken, removed)
  let clean = ''
  let done = 0
  for (const { 0: name, index } of plain.matchAll(secretField)) {
    const start = index + name.length
    if (index < done || isResultCode(name, plain.slice(start, start + 6))) continue
    const end = valueEnd(plain, start, name)
    if (end === start) continue
    clean += plain.slice(done, start) + removed
    done = end
  }
  return clean + plain.slice(done)
}

/** The service's result code, as in {"code":500}, is no secret. */
const isResultCode = (name: string, value: string) =>
  /^code[^=]*$/i.test(name) && /^\d{1,5}(?!\w)/.test(value)

function valueEnd(text: string, start: number, name: string): number {
  const rest = text.slice(start)
  const [opening, slashes, quote] = rest.match(/^(\\*)(["'])/) ?? []
  if (opening) {
    // In JSON nested in a JSON string, quotes in the value have more backslashes than its last one.
    for (const { 0: found, index } of rest.matchAll(/\\*["']/g)) {
      const closes = found.endsWith(quote) && found.length <= slashes.length + 1
      if (index > 0 && closes) return start + index + found.length
    }
    return text.length
  }
  // The fields of a nested object are checked individually.
  if (rest.startsWith('{')) return start
  const list = rest.match(/^\[[^\]]*\]?/)
  if (list) return start + list[0].length
  const stop = /authorization|cookie/i.test(name) ? /[\r\n"'}]/ : /[\s&,;"'\\)\]}]/
  const length = rest.search(stop)
  return length < 0 ? text.length : start + length
}
