/*
 * Checks the three-way merge of verdicts by building all sheets from digit strings, so that equal
 * positions carry equal word names.
 */
import { expect, it } from 'vitest'
import type { WordVerdict, ZcCorrectResult } from '@/api/words/wordResults'
import { mergeVerdicts } from './mergeVerdicts'

/** A page for each text; each digit is the verdict on a word. */
const sheet = (...pages: string[]) =>
  ({
    id: '1',
    createTime: '',
    correctResult: {
      userImgAnswerList: [],
      userWordList: pages.map((page, number) =>
        [...page].map((verdict, index) => ({
          word: `${number}${index}`,
          markLocation: [{ rightType: Number(verdict) as WordVerdict }],
        })),
      ),
    },
  }) satisfies ZcCorrectResult

// In the first row her first word went from 2 to 1 and is kept, while the third, which she left
// alone, takes the colleague's 1: 121.
it.each([
  ['hers and a colleague’s', ['222', '2'], ['122', '2'], ['221', '1'], ['121', '1']],
  ['hers, of the same word', ['2'], ['1'], ['0'], ['1']],
  ['hers, of words that are still there', ['22'], ['11'], ['2'], ['1']],
])('keeps %s', (_, opened, edited, current, merged) =>
  expect(mergeVerdicts(sheet(...opened), sheet(...edited), sheet(...current))).toEqual(
    sheet(...merged),
  ),
)
