import { expect, it } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import { findOwners, pupilLabel, rosterOf, scanRecordKey, type ScanRosterEntry } from './roster'

it('finds the pupils with a number, of whom several classes may have one', () => {
  const roster = [
    ...rosterOf('1', [
      { id: '10', studentNo: '12', name: '王一' },
      { id: '11', studentNo: '13', name: '张三' },
      { name: '无号' },
    ]),
    ...rosterOf('2', [{ id: '20', studentNo: '12', studentName: '李二' }, { id: '21' }]),
  ]
  const classes = [{ id: '1', name: '一班' }] as ClassRecord[]
  const namesOrFailure = (number: string) => {
    const found = findOwners(number, roster)
    if ('failure' in found) return found.failure
    const owners = found.owners as ScanRosterEntry[]
    return owners.map((owner) => pupilLabel(owner, ['1', '2'], classes)).join('、')
  }
  expect(namesOrFailure('13')).toBe('一班 张三')
  expect(namesOrFailure('12')).toBe('一班 王一、班级2 李二')
  expect(namesOrFailure('21')).toBe('班级2 ')
  expect(namesOrFailure('14')).toBe('学生名单中不存在该考号: 14')
  expect(namesOrFailure('')).toBe('未识别到有效考号')
  expect(findOwners('14', [])).toEqual({ owners: [{ studentNo: '14' }] })
})

it.each([
  [{ studentId: '5', classId: '1', studentNo: '07' }, 'id:5'],
  [{ student_id: '5' }, 'id:5'],
  [{ studentId: null, class_id: '1', student_no: '07' }, 'class:1:no:07'],
  [{ classId: '', studentNo: '07' }, 'no:07'],
  [{ classId: '1' }, ''],
])('%j has the key %j', (entry, key) => expect(scanRecordKey(entry)).toBe(key))
