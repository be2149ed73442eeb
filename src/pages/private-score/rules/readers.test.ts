/*
 * Checks that `readersOf` gives one reader per record of the sheet, in the sheet's order, and
 * takes nothing but the read state from the second list.
 */
import { expect, it } from 'vitest'
import { readersOf } from './readers'

it('keeps the pupils and the order of the sheet, whatever the lists of readers have', () => {
  const records = [
    { id: 3, studentId: '', studentName: '甲' },
    { id: '1', studentId: '', studentName: '乙' },
    { id: '2', studentId: '7', studentName: '丙' },
    { studentName: '丁' },
  ]
  // Pupil 2 is listed twice, first viewed and then unread, and stays read. The state without an id
  // must not reach 丁, who has none either.
  const readers = readersOf(records, [
    { id: '1', studentName: '乙', status: 'PUBLISHED' },
    { id: '9', studentName: '已删除', status: 'PUBLISHED' },
    { status: 'VIEWED' },
    { id: '3', status: 'VIEWED', viewTime: '2026-03-05 08:00:00' },
    { id: 2, status: 'VIEWED', signatureTime: '2026-03-05 08:00:00' },
    { id: '2', status: 'PUBLISHED' },
  ])
  expect(readers.map((reader) => [reader.studentName, reader.isRead, reader.isSigned])).toEqual([
    ['甲', true, false],
    ['乙', false, false],
    ['丙', true, true],
    ['丁', false, false],
  ])
  expect(readers.map(({ recordId }) => recordId)).toEqual(['3', '1', '2', ''])
})
