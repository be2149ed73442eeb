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
  /** Also back to what it was: a save without a reply may have arrived. */
  isChanged?: boolean
}

export const editsOf = ({ items }: ScoreRecordDetail): ScoreEdit[] =>
  (items ?? []).map(({ subject, score: stored, isAbsent, remark }) => {
    const score = scoreOf(stored)
    // A missing score must not be saved as a real 0.
    const isMissing = isAbsent || score === undefined
    return {
      subject: subject ?? '',
      text: isMissing && !score ? '' : String(score ?? 0),
      isAbsent: isMissing,
      remark: remark ?? '',
    }
  })

/** Why the scores can't be saved; undefined when they can. */
export function refusedEdit(edits: ScoreEdit[]): string | undefined {
  const empty = edits.find(({ text, isAbsent }) => !isAbsent && scoreOf(text) === undefined)
  return empty && `请输入${empty.subject}成绩，或标记为缺考`
}

/** What the teacher has changed, and all else as it is by now. */
export function editedScores(edits: ScoreEdit[], latest: ScoreRecordDetail): EditedScores {
  const items = editsOf(latest)
  for (const { subject, text, isAbsent } of edits.filter(({ isChanged }) => isChanged)) {
    const item = items.find((other) => other.subject === subject)
    if (!item) throw { msg: `成绩单里已没有${subject}，请重新打开后修改` }
    Object.assign(item, { text, isAbsent })
  }
  return {
    studentId: numberedId(latest.recordVO?.studentId),
    studentName: latest.recordVO?.studentName ?? '',
    studentNo: latest.recordVO?.studentNo ?? '',
    items: items.map(({ text, ...item }) => ({ ...item, score: scoreOf(text) ?? 0 })),
  }
}
