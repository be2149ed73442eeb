import { expect, it } from 'vitest'
import { measurePage } from '@/pages/zc/components/sheet/pageInfo'
import { fillPages } from './fillPages'
import { newTranslation } from './newTranslation'

const words = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    word: '',
    wordClass: '',
    phonetic: '',
    chinese: '',
    index: index + 1,
  }))

const table = { type: 0 }
const lined = { type: 1 }

/** The numbers in the halves of each page, as "first–last"; "+" stands for an empty row. */
it.each<[string, number, number, object, string[]]>([
  ['a table with a single word left', 37, 375, table, ['1–18 19–36', '37–37 +']],
  ['the same with lines', 37, 375, lined, ['1–18 19–36', '37–37 ']],
  ['as many as two pages take', 78, 375, table, ['1–18 19–36', '37–57 58–78']],
  ['fewer on a narrower screen', 77, 360, lined, ['1–18 19–36', '37–56 57–76', '77–77 ']],
  ['an odd number', 5, 375, lined, ['1–3 4–5']],
  ['nothing', 0, 375, table, [' ']],
  ['lines taller than a page', 3, 375, { lineSize: 400 }, ['1–1 2–2', '3–3 ']],
  ['a line height that is missing', 3, 375, { lineSize: undefined }, ['1–1 2–2', '3–3 ']],
])('lays out %s', (_, count, window, settings, pages) => {
  const question = newTranslation()
  Object.assign(question.config, settings)
  question.engWordList = words(count)
  const filled = fillPages(question, measurePage(window - 16))
  const numbers = filled.map((halves) =>
    halves
      .map((rows) => {
        const numbered = rows.filter((row) => row !== undefined)
        if (!numbered.length) return '+'.repeat(rows.length)
        return `${numbered[0].index}–${numbered.at(-1)!.index}`
      })
      .join(' '),
  )
  expect(numbers).toEqual(pages)
})
