import { expect, it } from 'vitest'
import { editedScores, editsOf } from './editedScores'

it.each([
  ['12', 12],
  [7, 7],
  ['1910000000000000001', '1910000000000000001'],
  [null, 0],
  ['', 0],
  ['x', 0],
])('sends the pupil id %j as %j', (studentId, sent) => {
  expect(editedScores({ recordVO: { studentId } }, []).studentId).toBe(sent)
})

it('sends everything but what was changed as it came', () => {
  const record = {
    recordVO: { studentName: '王小明' },
    items: [
      { subject: '语文', score: 85.25, isAbsent: false, remark: '有进步', avgScore: 80 },
      { subject: '数学', score: 60, isAbsent: true, remark: null },
      { subject: '英语', score: 0, isAbsent: false },
      { subject: '科学', score: null },
    ],
  }
  const edits = editsOf(record)
  edits[2].text = '8.5'
  expect(editedScores(record, edits)).toEqual({
    studentId: 0,
    studentName: '王小明',
    studentNo: '',
    items: [
      { subject: '语文', score: 85.25, isAbsent: false, remark: '有进步' },
      { subject: '数学', score: 60, isAbsent: true, remark: '' },
      { subject: '英语', score: 8.5, isAbsent: false, remark: '' },
      { subject: '科学', score: 0, isAbsent: true, remark: '' },
    ],
  })
  edits[2].text = ''
  expect(editedScores(record, edits).items[2].score).toBe(0)
})
