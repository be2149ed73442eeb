/*
 * Checks how a scanned number is matched to a pupil, and which key a record gets whatever spelling
 * its fields have.
 */
import { expect, it } from 'vitest'
import { findOwner, rosterOf, scanRecordKey } from './roster'

it('finds the pupil with a number, or says why there is none', () => {
  const roster = [
    ...rosterOf('1', [
      { id: '10', studentNo: '12', name: '王一' },
      { id: '11', studentNo: '13', name: '张三' },
      { name: '无号' },
    ]),
    ...rosterOf('2', [{ id: '20', studentNo: '12', studentName: '李二' }, { id: '21' }]),
  ]
  const find = (number: string) => findOwner(number, roster)
  expect(find('13')).toMatchObject({ owner: { name: '张三', classId: '1', studentId: '11' } })
  // This pupil has no number, so `rosterOf` used the id 21 in its place.
  expect(find('21')).toMatchObject({ owner: { studentId: '21' } })
  expect(find('12')).toHaveProperty('failure', expect.stringContaining('对应多个班级学生'))
  expect(find('14')).toEqual({ failure: '学生名单中不存在该考号: 14' })
  expect(find('')).toEqual({ failure: '未识别到有效考号' })
  // With an empty roster there is nothing to check against, so even 14 is accepted.
  expect(findOwner('14', [])).toEqual({ owner: { studentNo: '14' } })
})

// The id wins over class and number; an empty or null field counts as absent, and a class alone
// gives no key.
it.each([
  [{ studentId: '5', classId: '1', studentNo: '07' }, 'id:5'],
  [{ student_id: '5' }, 'id:5'],
  [{ studentId: null, class_id: '1', student_no: '07' }, 'class:1:no:07'],
  [{ classId: '', studentNo: '07' }, 'no:07'],
  [{ classId: '1' }, ''],
])('%j has the key %j', (entry, key) => expect(scanRecordKey(entry)).toBe(key))
