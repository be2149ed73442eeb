/*
 * Turns a score into stamp pictures: whole numbers digit by digit, grades through two tables,
 * anything else into none. The order of the checks decides which mode admits what.
 */
import type { ContentFile } from '@/config/contentFiles'
import type { Digit } from './scoreDigits'

type Stamp = 'A加' | 'A' | 'B' | 'C' | 'D' | '优' | '良好' | '中等' | '及格' | '不及格'

const letters: Record<string, Stamp> = { 'A+': 'A加', A: 'A', B: 'B', C: 'C', D: 'D' }

const words: Record<string, Stamp> = {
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

/** The stamp pictures for a score. A grade is shown only if it matches the mode; digits always are. */
export function scoreStamps(score?: string | number | null, scoreMode = ''): ContentFile[] {
  const text = String(score ?? '').trim()
  const mode = scoreMode.trim().toUpperCase()
  const named = (name?: Stamp | '已阅'): ContentFile[] =>
    name ? [`xcx/homework/common/${name}.png`] : []
  if (text === '已阅') return named(text)
  if (/^\d+$/.test(text)) {
    return Array.from(text, (digit) => `xcx/zw/image/score/${digit as Digit}.png` as const)
  }
  // Digits have returned above, so 95.5 or a grade gets no stamp here.
  if (mode === 'NUMERIC_SCORE') return []

  const letter = Object.hasOwn(letters, text.toUpperCase())
    ? letters[text.toUpperCase()]
    : undefined
  // In this mode an unknown letter ends here with nothing, so 良 never reaches the words.
  if (letter || mode === 'AB_SCORE') return named(letter)
  return named(Object.hasOwn(words, text) ? words[text] : undefined)
}
