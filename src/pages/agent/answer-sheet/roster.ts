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

/** What is known of the pupil of a card: without a roster, nothing but the number. */
export type CardOwner = Pick<ScanRosterEntry, 'studentNo'> & Partial<ScanRosterEntry>

/**
 * Whose card it is, or why it is nobody's: classes may number their pupils alike. Without a roster,
 * every number is accepted.
 */
export function findOwner(
  studentNo: string | null | undefined,
  roster: ScanRosterEntry[],
): { owner: CardOwner } | { failure: string } {
  if (!studentNo) return { failure: '未识别到有效考号' }
  if (!roster.length) return { owner: { studentNo } }
  const [owner, ...others] = roster.filter((pupil) => pupil.studentNo === studentNo)
  if (others.length) {
    return {
      failure: `考号 ${studentNo} 对应多个班级学生，无法自动确认班级，请按班级分别处理`,
    }
  }
  return owner ? { owner } : { failure: `学生名单中不存在该考号: ${studentNo}` }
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
