/*
 * Sets out when scores brought along, or a change of class, may replace the rows of a form. Each
 * test starts the call, answers the question it expects, and then compares the awaited result and
 * the rows.
 */
import { expect, it } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs } from '@/platform/dialogs'
import { deepClone } from '@/utils/deepClone'
import { leaveOtherClass, takeImport } from './scoreImport'

// Each case gives the answer, the expected result, the 语文 scores and the photos left.
it.each([
  ['refused', false, [88], ['a.jpg']],
  ['confirmed', true, [98, 70], []],
] as const)('asks before it changes a score: %s', async (answer, isTaken, scores, photos) => {
  const form = { ...newSheetForm(), photos: [{ imgUrl: 'a.jpg' }] }
  form.rows = [newRow({ studentId: '7', name: '王小明', studentNo: '' }, form)]
  form.rows[0].scores.语文 = 88
  const read = (studentId: number, studentName: string, score: string) => ({
    studentId,
    studentName,
    items: [{ subject: '语文', score }],
  })
  // Only 王小明 is in the table already, with 88, so the question speaks of one pupil; 李小红 is new.
  const records = [read(7, '王小明', '98.00'), read(8, '李小红', '70.00')]
  const taking = takeImport(form, { method: 'camera', subjects: [{ subject: '语文' }], records })
  expect(dialogs.modals[0].content).toMatch('1名学生')
  dialogs.modals[0].answer(answer)
  expect(await taking).toBe(isTaken)
  expect(form.rows.map((row) => row.scores.语文)).toEqual(scores)
  expect(form.photos.map(({ imgUrl }) => imgUrl)).toEqual(photos)
})

// `asks` tells whether a question is expected, `left` how many rows remain.
it.each<[string, { ids: Array<string | null>; isSaved: boolean; asks: boolean; left: number }]>([
  ['is saved', { ids: ['7', '8', null], isSaved: true, asks: false, left: 0 }],
  ['is not saved', { ids: ['7', '8', null], isSaved: false, asks: true, left: 0 }],
  ['was chosen by mistake', { ids: ['7', null, null], isSaved: true, asks: false, left: 3 }],
])('begins a new table for the next class, when that of the last one %s', async (_, expected) => {
  const { ids, isSaved, asks, left } = expected
  const form = { ...newSheetForm(), classId: '1' }
  form.rows = ids.map((studentId) => {
    const row = newRow({ studentId, name: '王小明', studentNo: '' }, form)
    return { ...row, scores: { 语文: 90, 数学: null } }
  })
  // Copied before the class changes to '2', so the saved state still names class '1'.
  if (isSaved) form.saved = deepClone(form)
  form.classId = '2'
  const leaving = leaveOtherClass(form)
  expect(dialogs.modals.map(({ content }) => content)).toEqual(
    asks ? [expect.stringContaining('3名学生')] : [],
  )
  // Cases without a question have no modal to answer.
  dialogs.modals[0]?.answer('confirmed')
  expect(await leaving).toBe(true)
  expect(form.rows).toHaveLength(left)
})
