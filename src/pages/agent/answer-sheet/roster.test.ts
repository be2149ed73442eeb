import { expect, it } from 'vitest'
import { byNumber, rosterOf, scanRecordKey } from './roster'

it('finds every pupil of a number, and leaves out who has none', () => {
  const roster = [
    ...rosterOf('1', [{ id: '10', studentNo: '12', name: '王一' }, { name: '无号' }]),
    ...rosterOf('2', [{ id: '20', studentNo: '12', studentName: '李二' }, { id: '21' }]),
  ]
  const index = byNumber(roster)
  expect(index.get('12')?.map(({ name, classId }) => [name, classId])).toEqual([
    ['王一', '1'],
    ['李二', '2'],
  ])
  expect([...index.keys()]).toEqual(['12', '21'])
})

it.each([
  [{ studentId: '5', classId: '1', studentNo: '07' }, 'id:5'],
  [{ student_id: '5' }, 'id:5'],
  [{ studentId: null, class_id: '1', student_no: '07' }, 'class:1:no:07'],
  [{ classId: '', studentNo: '07' }, 'no:07'],
  [{ classId: '1' }, ''],
])('%j has the key %j', (entry, key) => expect(scanRecordKey(entry)).toBe(key))
