/**
 * Takes secrets out of whatever is about to leave the phone as a report. Addresses lose their query;
 * fields with a telling name lose their value, in objects and in any text: JSON (also inside JSON,
 * also cut off), queries, headers, log lines.
 */
const removed = '***'

const secretNames =
  'token|passw(?:or)?d|pwd|secret|signature|credential|authorization|cookie|policy|' +
  'access[-_]?(?:key|id)|(?:sms|wx|auth|verify|verification)[-_]?code|密码|验证码'

const secretName = new RegExp(secretNames, 'i')
/** A telling name with what stands between it and its value; `code` only as a whole name. */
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

/** The number by which the service says how a call went: {"code":500}. */
const isResultCode = (name: string, value: string) =>
  /^code[^=]*$/i.test(name) && /^\d{1,5}(?!\w)/.test(value)

function valueEnd(text: string, start: number, name: string): number {
  const rest = text.slice(start)
  const [opening, slashes, quote] = rest.match(/^(\\*)(["'])/) ?? []
  if (opening) {
    // Inside JSON that is itself a JSON text, a quote of the value has more slashes than its end.
    for (const { 0: found, index } of rest.matchAll(/\\*["']/g)) {
      const closes = found.endsWith(quote) && found.length <= slashes.length + 1
      if (index > 0 && closes) return start + index + found.length
    }
    return text.length
  }
  // The fields inside are judged one by one.
  if (rest.startsWith('{')) return start
  const list = rest.match(/^\[[^\]]*\]?/)
  if (list) return start + list[0].length
  const stop = /authorization|cookie/i.test(name) ? /[\r\n"'}]/ : /[\s&,;"'\\)\]}]/
  const length = rest.search(stop)
  return length < 0 ? text.length : start + length
}
