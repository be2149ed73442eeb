import { expect, it } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs } from '@/platform/dialogs'
import { takeImport } from './scoreImport'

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
  const records = [read(7, '王小明', '98.00'), read(8, '李小红', '70.00')]
  const taking = takeImport(form, { method: 'camera', subjects: [{ subject: '语文' }], records })
  expect(dialogs.modals[0].content).toMatch('1名学生')
  dialogs.modals[0].answer(answer)
  expect(await taking).toBe(isTaken)
  expect(form.rows.map((row) => row.scores.语文)).toEqual(scores)
  expect(form.photos.map(({ imgUrl }) => imgUrl)).toEqual(photos)
})
