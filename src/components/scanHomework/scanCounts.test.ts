/*
 * Checks how the service's counts are completed and limited by the class roster, both when shown
 * and when merged.
 */
import { expect, it } from 'vitest'
import { mergeCounts, shownCounts } from './scanCounts'

// 1 of 8 is 12.5 and rounds up to 13; 5 of 2 is capped at 100; a total of 0 gives 0 without
// dividing.
it.each([
  [3, 1, 33],
  [3, 2, 67],
  [8, 1, 13],
  [0, 0, 0],
  [2, 5, 100],
])('of %i pupils, %i have handed in: %i%%', (totalCount, submittedCount, percent) => {
  const shown = shownCounts({ totalCount, submittedCount }, { size: 0, submitted: 0 })
  expect(shown.percent).toBe(percent)
})

it('counts the pupils of the class where the service gives no counts', () => {
  const roster = { size: 40, submitted: 4 }
  expect(shownCounts({}, roster)).toMatchObject({ total: 40, submitted: 4, missing: 36 })
  expect(shownCounts({ submittedCount: NaN, totalCount: null }, roster).total).toBe(40)
})

// The larger submitted count wins: 4 over 2, but 9 over 4, which leaves 40 - 9 = 31 missing. A
// given 99 missing is cut to the total of 40.
it.each([
  ['a longer list here', { submittedCount: 2 }, { totalCount: 40, submittedCount: 4 }],
  ['a longer list there', { submittedCount: 9 }, { submittedCount: 9, notSubmittedCount: 31 }],
  ['more missing than pupils', { notSubmittedCount: 99 }, { notSubmittedCount: 40 }],
  ['nonsense', { totalCount: -1, submittedCount: null }, { totalCount: 40, submittedCount: 4 }],
])('brings the counts of the service into line: %s', (_, given, expected) => {
  expect(mergeCounts({}, given, { size: 40, submitted: 4 })).toMatchObject(expected)
})
