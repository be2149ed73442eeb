/*
 * Follows a pupil's scores from the stored record through the edit fields to what is sent. Only
 * edits marked as changed are laid over the latest record, and an empty score is refused unless
 * the pupil is absent.
 */
import { expect, it } from 'vitest'
import { editedScores, editsOf, refusedEdit } from './editedScores'

// The long id exceeds what a number holds exactly, so it stays a string. What gives no id becomes
// 0.
it.each([
  ['12', 12],
  [7, 7],
  ['1910000000000000001', '1910000000000000001'],
  [null, 0],
  ['', 0],
  ['x', 0],
])('sends the pupil id %j as %j', (studentId, sent) => {
  expect(editedScores([], { recordVO: { studentId } }).studentId).toBe(sent)
})

const record = {
  recordVO: { studentName: '王小明' },
  items: [
    { subject: '语文', score: 85.25, isAbsent: false, remark: '有进步', avgScore: 80 },
    { subject: '数学', score: 60, isAbsent: true, remark: null },
    { subject: '英语', score: 0, isAbsent: false },
    { subject: '科学', score: null },
    { subject: '音乐', score: null, isAbsent: false },
  ],
}

it('sends everything but what was changed as it is by now', () => {
  const edits = editsOf(record)
  Object.assign(edits[2], { text: '8.5', isChanged: true })
  const [chinese, maths, ...others] = record.items
  // 数学 now comes first, so an edit has to find its item by subject and not by place.
  const latest = {
    recordVO: { studentName: '王晓明' },
    items: [{ ...maths, isAbsent: false }, { ...chinese, score: 90 }, ...others],
  }
  // Only 英语 carries the teacher's edit. 科学 and 音乐 have no score, so they go out as absent with 0,
  // although 音乐 was stored as not absent.
  expect(editedScores(edits, latest)).toEqual({
    studentId: 0,
    studentName: '王晓明',
    studentNo: '',
    items: [
      { subject: '数学', score: 60, isAbsent: false, remark: '' },
      { subject: '语文', score: 90, isAbsent: false, remark: '有进步' },
      { subject: '英语', score: 8.5, isAbsent: false, remark: '' },
      { subject: '科学', score: 0, isAbsent: true, remark: '' },
      { subject: '音乐', score: 0, isAbsent: true, remark: '' },
    ],
  })
  const gone = { ...latest, items: [chinese] }
  // What is thrown is a plain object with a msg, not an Error, hence the match on its shape.
  expect(() => editedScores(edits, gone)).toThrow(
    expect.objectContaining({ msg: expect.stringContaining('英语') }),
  )
})

it('takes an empty score only for an absent pupil', () => {
  const edits = editsOf(record)
  expect(refusedEdit(edits)).toBeUndefined()
  edits[3].isAbsent = false
  expect(refusedEdit(edits)).toContain('科学')
  // A typed 0 is a real score, unlike an empty field.
  edits[3].text = '0'
  expect(refusedEdit(edits)).toBeUndefined()
})
