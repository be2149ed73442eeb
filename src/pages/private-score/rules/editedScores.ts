import type { EditedScores, ScoreRecordDetail } from '@/api/scores/records'
import { numberedId } from './numberedId'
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
  (items ?? []).map(({ subject, score: stored, isAbsent, remark }) => {
    const score = scoreOf(stored)
    // A score that is neither there nor said to be missing must not be saved as a real 0.
    const isMissing = isAbsent ?? score === undefined
    return {
      subject: subject ?? '',
      text: isMissing && !score ? '' : String(score ?? 0),
      isAbsent: isMissing,
      remark: remark ?? '',
    }
  })

export const editedScores = (
  { recordVO }: ScoreRecordDetail,
  edits: ScoreEdit[],
): EditedScores => ({
  studentId: numberedId(recordVO?.studentId),
  studentName: recordVO?.studentName ?? '',
  studentNo: recordVO?.studentNo ?? '',
  items: edits.map(({ text, ...edit }) => ({ ...edit, score: scoreOf(text) ?? 0 })),
})
