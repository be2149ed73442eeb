const letters: Record<string, string> = { 'A+': 'A加', A: 'A', B: 'B', C: 'C', D: 'D' }

const words: Record<string, string> = {
  优: '优',
  优秀: '优',
  良: '良好',
  良好: '良好',
  中: '中等',
  中等: '中等',
  及格: '及格',
  差: '不及格',
  不及格: '不及格',
}

/**
 * The stamp pictures for a score or grade, relative to the CDN's xcx/ folder. A grade is shown only
 * if it matches the score mode; digits always are.
 */
export function scoreStamps(score?: string | number | null, scoreMode = ''): string[] {
  const text = String(score ?? '').trim()
  const mode = scoreMode.trim().toUpperCase()
  const named = (name?: string) => (name ? [`homework/common/${name}.png`] : [])
  if (text === '已阅') return named(text)
  if (/^\d+$/.test(text)) return Array.from(text, (digit) => `zw/image/score/${digit}.png`)
  if (mode === 'NUMERIC_SCORE') return []

  const letter = Object.hasOwn(letters, text.toUpperCase()) ? letters[text.toUpperCase()] : ''
  if (letter || mode === 'AB_SCORE') return named(letter)
  return named(Object.hasOwn(words, text) ? words[text] : '')
}
