import { scoreOf } from './scoreCells'
import type { ScoreRow, SheetForm } from './sheetForm'

export interface ChangedScore {
  row: ScoreRow
  subject: string
  /** Undefined for a pupil who had none. */
  before?: number
  score: number
}

/** The scores that were typed or imported since the table had these rows. */
export function changedScores({ rows, subjects }: SheetForm, before: ScoreRow[]): ChangedScore[] {
  const earlier = new Map(before.map(({ key, scores }) => [key, scores]))
  return rows.flatMap((row) =>
    subjects.flatMap(({ name }) => {
      const score = scoreOf(row.scores[name])
      const old = scoreOf(earlier.get(row.key)?.[name])
      return score === undefined || score === old
        ? []
        : [{ row, subject: name, before: old, score }]
    }),
  )
}

/**
 * Those that can't be right, or the full score isn't. The most doubtful come first: among a class on a
 * paper of 120 points, one may be a slip.
 */
export const aboveFullScore = (changes: ChangedScore[], { subjects }: SheetForm) =>
  changes
    .filter(({ subject, score }) =>
      subjects.some(({ name, standard }) => name === subject && score > standard.fullScore),
    )
    .sort((a, b) => b.score - a.score)
