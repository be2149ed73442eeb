import type { ExamScanRecord } from '@/api/answerCards/examCards'
import {
  recordStudentId,
  recordStudentNo,
  resolveRecordClassId,
  scanRecordId,
  type ExamRosterEntry,
} from './scanRecords'

export interface AssignCandidate extends ExamRosterEntry {
  /** Another card is already that pupil's. */
  isOccupied: boolean
}

/**
 * Whom the card may be of: first those with its number, then its class, and in it those who have no
 * card yet. Pupils without a number come last.
 */
export function assignCandidates(
  target: ExamScanRecord,
  records: ExamScanRecord[],
  roster: ExamRosterEntry[],
  search: string,
): AssignCandidate[] {
  const others = records.filter((record) => scanRecordId(record) !== scanRecordId(target))
  const ids = new Set(others.map(recordStudentId))
  // Classes may number their pupils alike.
  const numbers = new Set(
    others.map((record) => `${resolveRecordClassId(record, roster)}:${recordStudentNo(record)}`),
  )
  const hasCard = ({ studentId, studentNo, classId }: ExamRosterEntry) =>
    ids.has(studentId) || (studentNo !== '' && numbers.has(`${classId}:${studentNo}`))
  const classId = String(target.classId || target.result?.classId || '')
  const wanted = search.trim().toLowerCase()

  const number = recordStudentNo(target)
  const rankOf = (pupil: AssignCandidate) =>
    (pupil.studentNo ? 0 : 8) +
    (pupil.studentNo === number ? 0 : 4) +
    (classId && pupil.classId !== classId ? 2 : 0) +
    (pupil.isOccupied ? 1 : 0)
  return roster
    .filter(
      ({ name, studentNo }) => name.toLowerCase().includes(wanted) || studentNo.includes(wanted),
    )
    .map((pupil) => ({ ...pupil, isOccupied: hasCard(pupil) }))
    .sort((a, b) => rankOf(a) - rankOf(b) || a.studentNo.localeCompare(b.studentNo))
}
