/*
 * Merges a colleague's later sheet into a form with own corrections, comparing both with the sheet
 * as it was opened.
 */
import { expect, it } from 'vitest'
import { takeCorrections } from './corrections'
import { addSubject, newRow, newSheetForm } from './sheetForm'

it('keeps what a colleague has corrected meanwhile, but not in the place of own corrections', () => {
  const formOf = (...rows: Array<[string, string | null, 语文: number, 数学: number | null]>) => {
    const form = newSheetForm()
    form.rows = rows.map(([name, studentId, 语文, 数学]) => ({
      ...newRow({ studentId, name, studentNo: '' }, form),
      scores: { 语文, 数学 },
    }))
    return form
  }
  const opened = formOf(['甲', '1', 60, 70], ['乙', '2', 61, null], ['丙', null, 62, 72])
  // The rows stand in another order here, so they must be matched by id, or by name and number for
  // 丙.
  const latest = formOf(['乙', '2', 81, 91], ['丙', null, 82, 72], ['甲', '1', 60, 90])
  const form = formOf(
    ['甲', '1', 99, 70],
    ['乙', '2', 98, null],
    ['丙', null, 62, 97],
    ['丁', '4', 1, 2],
  )
  addSubject(form, '英语')
  takeCorrections(form, opened, latest)
  // 甲 keeps the own 99 but takes 90 for the untouched 70. 丁 and 英语 were not in the opened sheet
  // and stay as they are.
  expect(form.rows.map(({ scores }) => Object.values(scores))).toEqual([
    [99, 90, null],
    [98, 91, null],
    [82, 97, null],
    [1, 2, null],
  ])
})
