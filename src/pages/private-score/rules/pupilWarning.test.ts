/*
 * Checks which notices a form gives rise to, for blank scores and for pupils outside the class,
 * and when removing such pupils is offered.
 */
import { expect, it } from 'vitest'
import { pupilWarning } from './pupilWarning'
import { newRow, newSheetForm } from './sheetForm'

it.each<[string | null, number | null, string[]]>([
  ['7', 90, []],
  ['7', null, ['标记为【缺考】']],
  [null, 90, ['1名学生不在班级名单，家长看不到']],
  [null, null, ['标记为【缺考】', '1名学生不在班级名单，家长看不到']],
])('warns of a pupil with the id %s and the score %s', (studentId, score, notices) => {
  const form = newSheetForm()
  const row = newRow({ studentId, name: '王小明', studentNo: '' }, form)
  // 数学 is filled in, so one blank subject is enough for the notice of absence.
  form.rows = [{ ...row, scores: { 语文: score, 数学: 80 } }]
  const warning = pupilWarning(form)
  expect(Boolean(warning)).toBe(notices.length > 0)
  for (const notice of notices) expect(warning?.content).toContain(notice)
  // With the third argument, a blank score alone no longer warns.
  const later = pupilWarning(form, undefined, true)
  expect(later?.title).toBe(studentId ? undefined : '发现不在班级名单的学生')
  // Nothing would be left.
  expect(pupilWarning(form, [])?.deleteText).toBeUndefined()
  // A second row would remain after a removal, so now just the lack of a roster withholds the
  // offer.
  form.rows.push(newRow({ studentId: '8', name: '李小红', studentNo: '' }, form))
  // Without the roster, the pupil may be of this class.
  expect(pupilWarning(form)?.deleteText).toBeUndefined()
})
