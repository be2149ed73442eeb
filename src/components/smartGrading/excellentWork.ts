/*
 * Turns a record of the service into the flat shape of an excellent work: `workOf` supplies score,
 * text and files, while the pages' addresses come from the same answer.
 */
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { formatTime } from '@/utils/text/time'
import { readFlag } from './readFlag'
import { answerOf, workOf, type WorkContent } from './submission'

export interface ExcellentWork extends WorkContent {
  id: string
  answerId: string
  studentName: string
  submitTime: string
  /**
   * Also true when the record leaves the flag out; null and 0 give false.
   */
  isExcellent: boolean
  /** The pages of homework that AI grades. */
  pictures: string[]
}

export function toExcellentWork(record: CommonWorkRecord): ExcellentWork {
  // With answerId 5 alone both ids become "5"; studentId 7 alone fills `id` but leaves `answerId`
  // empty.
  const { id, answerId, studentId } = record
  const time = record.createTime || record.submitTime || ''
  return {
    id: String(id ?? (answerId || studentId || '')),
    answerId: String(answerId ?? (id || '')),
    studentName: record.studentName || record.name || '学生',
    submitTime: formatTime(time, 'YYYY.MM.DD HH:mm') || time,
    isExcellent: record.isExcellent === undefined || readFlag(record.isExcellent),
    ...workOf(record),
    pictures: addressesIn(answerOf(record).userImgAnswerList),
  }
}

const addressesIn = (pictures: unknown): string[] =>
  Array.isArray(pictures)
    ? pictures.map((it) => (typeof it === 'string' ? it : it?.imgUrl)).filter(Boolean)
    : []
