/** A number as the service sends it, or as it was typed. */
type RawNumber = number | string | null | undefined

/** Only English essays are counted in words. */
export const wordUnit = (language?: string | null) => (language === 'English' ? '词' : '字')

/** How long an essay has to be; empty without a lower limit. */
export function formatWordRange(
  wordNum: RawNumber,
  wordNumMax: RawNumber,
  language?: string | null,
): string {
  const [least, most] = [toPositiveInt(wordNum), toPositiveInt(wordNumMax)]
  if (!least) return ''
  const range = most ? `${least}～${most}` : `不少于 ${least}`
  return `${range} ${wordUnit(language)}`
}

function toPositiveInt(value: RawNumber): number | null {
  const number = Number(value ?? NaN)
  return Number.isInteger(number) && number > 0 ? number : null
}
