/*
 * Follows a score through its life: typed into a field, held in a cell, sent to the service,
 * settled on saving and shown again. Stored and imported scores enter by `storedCell` and
 * `importedCell`, and must come out as the same kind of number or null.
 */
import { expect, it } from 'vitest'
import {
  importedCell,
  itemOf,
  settleCell,
  showCell,
  storedCell,
  totalOf,
  typeScore,
  type ScoreCell,
} from './scoreCells'

/** What is typed, the field's text, its cell, what is sent, and what is kept and shown once saved. */
it.each<[string, string, ScoreCell, number, number | null, string]>([
  ['', '', null, 0, null, '--'],
  ['abc', '', null, 0, null, '--'],
  ['.', '.', '.', 0, null, '--'],
  ['0', '0', 0, 0, 0, '0'],
  ['5.', '5.', '5.', 5, 5, '5'],
  ['.5', '.5', 0.5, 0.5, 0.5, '0.5'],
  ['95.0', '95.0', 95, 95, 95, '95'],
  ['12.345', '12.3', 12.3, 12.3, 12.3, '12.3'],
  ['1.2.3', '1.2', 1.2, 1.2, 1.2, '1.2'],
  ['9999.', '9999.', '9999.', 9999, 9999, '9999'],
  ['9999.5', '9999', 9999, 9999, 9999, '9999'],
  ['99999', '9999', 9999, 9999, 9999, '9999'],
])('takes the typed text %j', (typed, text, cell, score, saved, shown) => {
  expect(typeScore(typed)).toMatchObject({ text, cell })
  // "9999." equals the limit and passes; "9999.5" and "99999" are cut to it and reported.
  expect(typeScore(typed).isTooHigh).toBe(text === '9999' && typed !== '9999')
  expect(itemOf(cell)).toEqual({ score, isAbsent: saved === null })
  expect(settleCell(cell)).toBe(saved)
  expect(showCell(saved)).toBe(shown)
})

// Without `isAbsent`, a 0 counts as no score, but 85.5 does count. With `isAbsent` true, even 85
// is dropped.
it.each([
  [{ score: 0, isAbsent: false }, 0],
  [{ score: 0, isAbsent: true }, null],
  [{ score: 0 }, null],
  [{ score: 85, isAbsent: true }, null],
  [{ score: ' 85.5 ', isAbsent: null }, 85.5],
  [{ score: null, isAbsent: false }, null],
  [{ score: '', isAbsent: false }, null],
  [{ score: '缺考', isAbsent: false }, null],
])('reads the stored score %j', (item, cell) => expect(storedCell(item)).toBe(cell))

it.each([
  ['100.00', 100],
  ['95.50', 95.5],
  ['88.25', 88.25],
  ['0.00', 0],
  ['', null],
  [null, null],
])('reads the imported score %j, and keeps it when its row is saved', (score, cell) => {
  expect(importedCell(score)).toBe(cell)
  expect(settleCell(cell)).toBe(cell)
})

it('adds the scores of a row without rounding errors', () => {
  // In hundredths this is 10 + 20 + 500 + 0 = 530. Adding 0.1 and 0.2 directly would give
  // 0.30000000000000004.
  expect(totalOf([0.1, 0.2, '5.', null])).toBe(5.3)
})
