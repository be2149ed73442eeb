import type { ExamScanRecord } from '@/api/answerCards/examCards'
import { cardsOfOnePupil } from '@/pages/agent/answer-sheet-exam/cardsOfOnePupil'

/** A pupil of the exam's classes. */
export interface ExamRosterEntry {
  key: string
  studentId: string
  /** Empty while the teacher has given none; then no card can be given to the pupil either. */
  studentNo: string
  name: string
  classId: string
}

/** The service names the same thing in several places; the first that has a text counts. */
const firstText = (...values: unknown[]) => String(values.find(Boolean) ?? '').trim()

export const scanRecordId = ({ scanResultId, submissionId, id }: ExamScanRecord) =>
  firstText(scanResultId, submissionId, id)

export const recordStudentNo = ({ result, studentNo }: ExamScanRecord) =>
  firstText(result?.studentNo, studentNo, result?.recognizedStudentNo)

export const recordStudentId = ({ result, studentId }: ExamScanRecord) =>
  firstText(result?.studentId, studentId)

/** `names` has the pupils of all classes whom their number tells apart. */
export const recordDisplayName = (record: ExamScanRecord, names: Map<string, string>) =>
  firstText(record.result?.studentName, names.get(recordStudentNo(record)))

const labels: Record<string, string> = {
  scan_pending: '排队中',
  scan_running: '识别中',
  ai_pending: '批改中',
  ai_running: '批改中',
  scan_failed: '处理失败',
  ai_failed: '处理失败',
  layout_pending: '待确认版式',
}

export const scanStatusLabel = ({ status }: ExamScanRecord) => labels[status ?? ''] ?? '已完成'

export const isRecordInProgress = ({ status }: ExamScanRecord) =>
  status !== 'layout_pending' && /pending|running/.test(status ?? '')

/** It has not been read yet, so that nothing is known of its pupil. */
export const isBeingScanned = ({ status }: ExamScanRecord) =>
  status === 'scan_pending' || status === 'scan_running'

export function recordTone(record: ExamScanRecord): 'error' | 'pending' | 'done' {
  const { status } = record
  if (status?.includes('failed') || status === 'layout_pending') return 'error'
  return isRecordInProgress(record) ? 'pending' : 'done'
}

export function recordScoreText({ status, result }: ExamScanRecord): string {
  const { score, totalScore } = result?.summary ?? {}
  if (status === 'layout_pending' || score == null) return '--'
  return `${score}/${totalScore ?? '--'}`
}

/** Empty when the record has none, and its number doesn't tell either. */
export function resolveRecordClassId(record: ExamScanRecord, roster: ExamRosterEntry[]): string {
  const classId = firstText(record.result?.classId, record.classId)
  if (classId) return classId
  const pupils = withNumber(roster, recordStudentNo(record))
  return pupils.length === 1 ? pupils[0].classId : ''
}

const withNumber = (roster: ExamRosterEntry[], number: string) =>
  roster.filter(({ studentNo }) => studentNo && studentNo === number)

/**
 * The service has found no pupil for the card. One with its number may have joined the class since,
 * but gets the result only from the teacher.
 */
const isUnclear = (record: ExamScanRecord, roster: ExamRosterEntry[]) =>
  roster.length > 0 && !recordStudentId(record)

/** Failed cards don't count: the pupil's next one takes their place. */
export const doubledRecords = (records: ExamScanRecord[]) =>
  cardsOfOnePupil(records, (record) =>
    recordTone(record) === 'error' ? '' : recordStudentId(record),
  )

export function recordMetaText(record: ExamScanRecord, roster: ExamRosterEntry[]): string {
  const number = recordStudentNo(record)
  if (!number) return '未识别考号'
  if (!isUnclear(record, roster)) return number
  return `${number} · ${['不在名单', '待归类'][withNumber(roster, number).length] ?? '多人同号'}`
}

/** Why the teacher is to say whose card it is. */
export function unclearText(record: ExamScanRecord, roster: ExamRosterEntry[]): string {
  const number = recordStudentNo(record)
  const choose = '请对照卷面姓名选择'
  if (recordStudentId(record)) return `该学生有多份答卷，${choose}`
  if (!number) return `未识别到考号，${choose}`
  const count = withNumber(roster, number).length
  if (!count) return `识别为 ${number}，不在班级名单中`
  return `${count > 1 ? '多名学生的考号都是' : '识别为'} ${number}，${choose}`
}

export const isAssignable = (
  record: ExamScanRecord,
  roster: ExamRosterEntry[],
  isDoubled = false,
) =>
  roster.length > 0 &&
  ['success', 'ai_done', 'ai_failed'].includes(record.status ?? '') &&
  (isDoubled || !recordStudentId(record))

/** Those of a class, with those that may be of any. All of them without a class. */
export const filterRecordsByClass = (
  records: ExamScanRecord[],
  classId: string,
  roster: ExamRosterEntry[],
) =>
  classId
    ? records.filter((record) => ['', classId].includes(resolveRecordClassId(record, roster)))
    : records

/** Pupils whose cards were scanned, and each card that is nobody's yet. */
export const countScanned = (records: ExamScanRecord[]) =>
  new Set(records.map((record) => recordStudentId(record) || record)).size

/**
 * Says which cards were filed under another class than the teacher had chosen. `pending` has that
 * class by the submission's id; a card is taken out as soon as it has been read.
 */
export function collectCrossClassNotices(
  records: ExamScanRecord[],
  pending: Map<string, string>,
  classLabel: (classId: string) => string,
): string[] {
  return records.flatMap((record) => {
    const id = scanRecordId(record)
    const chosen = pending.get(id)
    if (chosen === undefined || isBeingScanned(record)) return []
    pending.delete(id)
    const { result } = record
    const classId = firstText(result?.classId, record.classId)
    if (!classId || !chosen || classId === chosen || !result?.studentId) return []
    const pupil = firstText(result.studentName, result.studentNo)
    return [`已识别为${classLabel(classId)} ${pupil}，已记入该班`.trim()]
  })
}
