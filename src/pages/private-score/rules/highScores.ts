import { scoreOf } from './scoreCells'
import type { ScoreRow, SheetForm } from './sheetForm'

export interface HighScore {
  row: ScoreRow
  subject: string
  score: number
}

/**
 * Those above the full score: they can't be right, or it isn't. The most doubtful come first: among a
 * class on a paper of 120 points, one may be a slip.
 */
export const highScores = ({ rows, subjects }: SheetForm): HighScore[] =>
  subjects
    .flatMap(({ name, standard }) =>
      rows
        .map((row) => ({ row, subject: name, score: scoreOf(row.scores[name]) ?? 0 }))
        .filter(({ score }) => score > standard.fullScore),
    )
    .sort((a, b) => b.score - a.score)
