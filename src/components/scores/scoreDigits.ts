/** The pictures that draw a score, left to right: '0' to '9' and 'dot'. */
export function scoreDigits(score?: number | string | null): string[] {
  // Removes floating-point errors such as 89.60000000000001.
  const value = Math.round((Number(score) || 0) * 100) / 100
  return Array.from(String(value), (character) => (character === '.' ? 'dot' : character))
}
