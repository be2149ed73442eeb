const digits = ['', ...'一二三四五六七八九']

/** A whole number from 1 to 99 in Chinese numerals, as headings are counted. */
export function chineseNumber(number: number): string {
  const tens = Math.floor(number / 10)
  return (tens > 1 ? digits[tens] : '') + (tens ? '十' : '') + digits[number % 10]
}
