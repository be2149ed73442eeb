/*
 * Checks the exact text formatWordRange returns for a table of limits and languages.
 */
import { expect, it } from 'vitest'
import { formatWordRange } from './wordRange'

// Number ignores the spaces in ' 300 ', and reversed limits stay reversed: 500～300.
it.each([
  [300, 500, 'Chinese', '300～500 字'],
  [120, 150, 'English', '120～150 词'],
  ['500', ' 300 ', undefined, '500～300 字'],
  [300, null, 'Chinese', '不少于 300 字'],
  [300, 'abc', 'Chinese', '不少于 300 字'],
  [0, 500, 'Chinese', ''],
  ['', 500, 'Chinese', ''],
  [2.5, undefined, 'Chinese', ''],
  [null, null, 'Chinese', ''],
])('%o to %o, %s: "%s"', (wordNum, wordNumMax, language, text) => {
  expect(formatWordRange(wordNum, wordNumMax, language)).toBe(text)
})
