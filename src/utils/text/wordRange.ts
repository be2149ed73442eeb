/** A number as the service sends it, or as it was typed. */
type RawNumber = number | string | null | undefined

/** Only English essays are counted in words. */
export const wordUnit = (language?: string | null) => (language === 'English' ? '词' : '字')

/** The required length of an essay as text; empty without a lower limit. */
export function formatWordRange(
  wordNum: RawNumber,
  wordNumMax: RawNumber,
  language?: string | null,
): string {
  const [min, max] = [toPositiveInt(wordNum), toPositiveInt(wordNumMax)]
  if (!min) return ''
  const range = max ? `${min}～${max}` : `不少于 ${min}`
  return `${range} ${wordUnit(language)}`
}

/** Why the length limits cannot be used; empty when they can. */
export function validateWordRange(wordNum: RawNumber, wordNumMax: RawNumber): string {
  const [min, max] = [toPositiveInt(wordNum), toPositiveInt(wordNumMax)]
  if (!min && !isEmpty(wordNum)) return '最少字数只能是大于 0 的整数'
  if (isEmpty(wordNumMax)) return ''
  if (!max) return '最多字数只能是大于 0 的整数'
  if (!min) return '填写最多字数时必须同时填写最少字数'
  return max < min ? '最多字数不能小于最少字数' : ''
}

const isEmpty = (value: RawNumber) => value == null || value === ''

/** The length limits for a save request; removing the upper limit needs an explicit flag. */
export function buildWordNumFields(
  wordNum: RawNumber,
  wordNumMax: RawNumber,
  storedMax: RawNumber,
) {
  const max = toPositiveInt(wordNumMax)
  return {
    wordNum: toPositiveInt(wordNum),
    wordNumMax: max,
    ...(!max && toPositiveInt(storedMax) && { clearWordNumMax: true }),
  }
}

export function toPositiveInt(value: RawNumber): number | null {
  // JavaScript also reads "0x10" as a number.
  const isNumber = value != null && !/[^\d\s.e+-]/i.test(String(value))
  const number = isNumber ? Number(value) : NaN
  return Number.isInteger(number) && number > 0 ? number : null
}
