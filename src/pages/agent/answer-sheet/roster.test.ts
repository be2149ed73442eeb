import { expect, it } from 'vitest'
import { identifyPupil, rosterOf, scanRecordKey } from './roster'

it('tells a pupil by the number, unless several classes use it', () => {
  const roster = [
    ...rosterOf('1', [
      { id: '10', studentNo: '12', name: '王一' },
      { id: '11', studentNo: '13', name: '张三' },
      { name: '无号' },
    ]),
    ...rosterOf('2', [{ id: '20', studentNo: '12', studentName: '李二' }, { id: '21' }]),
  ]
  const nameOrFailure = (number: string, pupils = roster) => {
    const found = identifyPupil(number, pupils)
    return 'failure' in found ? found.failure : `${found.pupil.classId}班${found.pupil.name}`
  }
  expect(nameOrFailure('13')).toBe('1班张三')
  expect(nameOrFailure('21')).toBe('2班')
  expect(nameOrFailure('12')).toContain('对应多个班级学生')
  expect(nameOrFailure('14')).toBe('学生名单中不存在该考号: 14')
  expect(nameOrFailure('')).toBe('未识别到有效考号')
  expect(identifyPupil('14', [])).toEqual({ pupil: { studentNo: '14' } })
})

it.each([
  [{ studentId: '5', classId: '1', studentNo: '07' }, 'id:5'],
  [{ student_id: '5' }, 'id:5'],
  [{ studentId: null, class_id: '1', student_no: '07' }, 'class:1:no:07'],
  [{ classId: '', studentNo: '07' }, 'no:07'],
  [{ classId: '1' }, ''],
])('%j has the key %j', (entry, key) => expect(scanRecordKey(entry)).toBe(key))
