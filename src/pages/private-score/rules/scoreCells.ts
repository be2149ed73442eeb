import type { SheetItem } from '@/api/scores/sheets'

/**
 * A pupil's score in one subject, as the teacher's table holds it. `null` is blank, and means that
 * the pupil was absent; 0 is a score. A text is a figure that is still being typed, such as "5.".
 */
export type ScoreCell = number | string | null

const highestScore = 9999

/** The score of a cell or of what the service has stored; undefined when there is none. */
export function scoreOf(cell: unknown): number | undefined {
  const text = String(cell ?? '').trim()
  const score = Number(text)
  return text && Number.isFinite(score) ? score : undefined
}

/** What a field makes of the typed text: at most one decimal, and no score above 9999. */
export function typeScore(typed: string): { text: string; cell: ScoreCell; isTooHigh: boolean } {
  const [whole, ...decimals] = typed.replace(/[^\d.]/g, '').split('.')
  const kept = decimals.length ? `${whole}.${decimals.join('').slice(0, 1)}` : whole
  const isTooHigh = Number(kept) > highestScore
  const text = isTooHigh ? String(highestScore) : kept
  return { text, isTooHigh, cell: text.endsWith('.') ? text : (scoreOf(text) ?? null) }
}

/** What a cell becomes when its row is saved. */
export function settleCell(cell: ScoreCell): number | null {
  const score = scoreOf(cell)
  return score === undefined ? null : Math.min(highestScore, Math.max(0, score))
}

/** As the service stores a cell: it has no blank scores. */
export const itemOf = (cell: ScoreCell) => ({
  score: scoreOf(cell) ?? 0,
  isAbsent: scoreOf(cell) === undefined,
})

/**
 * A pupil who was marked absent keeps the score from before in the record, but has none. A stored 0
 * is a score only where the service says that the pupil was there.
 */
export function storedCell({ score, isAbsent }: SheetItem): number | null {
  const stored = scoreOf(score)
  return (isAbsent ?? !stored) ? null : (stored ?? null)
}

/** A score as the service has read it from a spreadsheet or a photo: "95.00". */
export const importedCell = (score?: string | null): number | null =>
  scoreOf((score ?? '').replace('.00', '')) ?? null

export const showCell = (cell: unknown) => String(scoreOf(cell) ?? '--')

/** Adds in hundredths, where sums are exact. */
export const totalOf = (cells: unknown[]): number =>
  cells.reduce<number>((sum, cell) => sum + Math.round(100 * (scoreOf(cell) ?? 0)), 0) / 100
