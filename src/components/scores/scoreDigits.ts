export type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9'
export type DigitPicture = Digit | 'dot'

/** The pictures that draw a score, left to right. */
export function scoreDigits(score?: number | string | null): DigitPicture[] {
  // Removes floating-point errors such as 89.60000000000001.
  const value = Math.round((Number(score) || 0) * 100) / 100
  return Array.from(String(value), (character) =>
    character === '.' ? 'dot' : (character as Digit),
  )
}
