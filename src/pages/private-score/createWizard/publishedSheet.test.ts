/*
 * Checks the three-way merge of a published sheet: the teacher's form, the versions the service
 * may have had, and what it has now. Each test loads separate copies, because `keepEntered`
 * changes the form in place and reads the others for comparison.
 */
import { expect, it } from 'vitest'
import {
  addSubject,
  newRow,
  newSheetForm,
  removeSubject,
  type ScoreRow,
} from '@/pages/private-score/rules/sheetForm'
import { keepEntered } from './publishedSheet'

/** As it is loaded: the rows have new keys each time. */
function sheetOf(...rows: Array<[name: string, id: string | null, scores: ScoreRow['scores']]>) {
  // Subjects that a test leaves out stay null, as `newRow` has set them.
  const form = newSheetForm()
  form.rows = rows.map(([name, studentId, scores]) => {
    const row = newRow({ studentId, name, studentNo: '' }, form)
    return { ...row, scores: { ...row.scores, ...scores } }
  })
  return form
}

it('keeps what colleagues have entered where she has changed nothing, and nothing else', () => {
  const load = () =>
    sheetOf(['甲', '1', { 语文: 60 }], ['乙', '2', { 语文: 70 }], ['旁听生', null, {}])
  const [opened, form, current] = [load(), load(), load()]
  // Her changes: 甲's 60 is cleared, 乙 is deleted, and the auditor without an id gets 50.
  form.rows[0].scores.语文 = null
  form.rows.splice(1, 1)
  form.rows[1].scores.数学 = 50
  removeSubject(current, '语文')
  addSubject(current, '英语')
  Object.assign(current.rows[0].scores, { 数学: 88, 英语: 99 })
  Object.assign(current.rows[2].scores, { 数学: 77, 英语: 66 })
  current.rows.push(newRow({ studentId: '3', name: '丙', studentNo: '' }, current))

  keepEntered(form, [opened], current)
  // 甲 keeps her null but takes 88, and the auditor's 50 wins over 77. 乙 stays away because the
  // opened version had him; 丙 is in no version and is added.
  expect(form.rows.map(({ name, scores }) => [name, scores])).toEqual([
    ['甲', { 语文: null, 数学: 88, 英语: 99 }],
    ['旁听生', { 语文: null, 数学: 50, 英语: 66 }],
    ['丙', { 语文: null, 数学: null, 英语: null }],
  ])
})

it('tells what she has changed since a save that got no reply, or was refused', () => {
  const load = (语文: number, 数学: number | null = null) =>
    sheetOf(['甲', '1', { 语文, 数学 }], ['乙', '2', { 语文: 70 }])
  // 81 equals the opened sheet but not the tried 85, so it counts as hers. 数学 is null in all her
  // versions, so the 90 is taken over.
  const [form, tried, current] = [load(81), load(85), load(85, 90)]
  // A colleague has added them, and she has deleted them since.
  for (const sheet of [tried, current]) {
    addSubject(sheet, '英语')
    sheet.rows.push(newRow({ studentId: '3', name: '丙', studentNo: '' }, sheet))
  }
  current.rows[1].scores.语文 = 77
  keepEntered(form, [load(81), tried], current)
  expect(form.rows.map(({ name, scores }) => [name, scores])).toEqual([
    ['甲', { 语文: 81, 数学: 90 }],
    ['乙', { 语文: 77, 数学: null }],
  ])
})

it('gives no score of one unknown pupil to another one of the same name', () => {
  const load = () => sheetOf(['张伟', null, { 语文: 60 }], ['张伟', null, { 语文: 70, 数学: 90 }])
  const form = load()
  // Namesakes without an id are paired in order, each row once, so the 90 cannot reach the first
  // 张伟.
  keepEntered(form, [load()], load())
  expect(form.rows.map(({ scores }) => scores)).toEqual([
    { 语文: 60, 数学: null },
    { 语文: 70, 数学: 90 },
  ])
})
