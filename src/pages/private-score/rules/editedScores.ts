import type { EditedScores, ScoreRecordDetail } from '@/api/scores/records'
import { scoreOf } from './scoreCells'

/** A pupil's score while the teacher corrects it. */
export interface ScoreEdit {
  subject: string
  /** As it stands in the field. */
  text: string
  isAbsent: boolean
  remark: string
}

export const editsOf = ({ items }: ScoreRecordDetail): ScoreEdit[] =>
  (items ?? []).map(({ subject, score, isAbsent, remark }) => ({
    subject: subject ?? '',
    text: String(scoreOf(score) ?? 0),
    isAbsent: isAbsent === true,
    remark: remark ?? '',
  }))

export const editedScores = (
  { recordVO }: ScoreRecordDetail,
  edits: ScoreEdit[],
): EditedScores => ({
  studentId: numberedId(recordVO?.studentId),
  studentName: recordVO?.studentName ?? '',
  studentNo: recordVO?.studentNo ?? '',
  items: edits.map(({ text, ...edit }) => ({ ...edit, score: scoreOf(text) ?? 0 })),
})

/** This call wants a number; an id that is too long for one is sent as text, or it would change. */
function numberedId(id?: string | number | null) {
  const number = Number(id)
  if (Number.isNaN(number)) return 0
  return Number.isSafeInteger(number) ? number : String(id)
}
