import type { StudentRecord } from '@/api/classes/pupils'

/** A pupil who sits the exam. */
export interface ScanRosterEntry {
  studentNo: string
  name: string
  classId: string
  studentId: string | null
}

/** A pupil as the service may also send them. */
export type RosterRecord = Partial<StudentRecord> & { studentName?: string | null }

/** Pupils without a number can't be told apart on a sheet, and are left out. */
export const rosterOf = (classId: string, pupils: RosterRecord[]): ScanRosterEntry[] =>
  pupils.flatMap(({ id, studentNo, name, studentName }) => {
    const number = String(studentNo || id || '')
    const studentId = id ? String(id) : null
    return number
      ? [{ studentNo: number, name: name || studentName || '', classId, studentId }]
      : []
  })

/** By number. A number that several classes use has several pupils. */
export function byNumber(roster: ScanRosterEntry[]): Map<string, ScanRosterEntry[]> {
  const index = new Map<string, ScanRosterEntry[]>()
  for (const entry of roster) {
    index.set(entry.studentNo, [...(index.get(entry.studentNo) ?? []), entry])
  }
  return index
}

interface Keyed {
  studentId?: string | null
  student_id?: string | null
  classId?: string | null
  class_id?: string | null
  studentNo?: string | null
  student_no?: string | null
}

/** Tells whose a scanned sheet is. The empty text matches nobody. */
export function scanRecordKey(entry: Keyed): string {
  const studentId = entry.studentId || entry.student_id
  const classId = entry.classId || entry.class_id
  const number = entry.studentNo || entry.student_no
  if (studentId) return `id:${studentId}`
  if (!number) return ''
  return classId ? `class:${classId}:no:${number}` : `no:${number}`
}
