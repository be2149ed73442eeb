/*
 * Splits diff runs into two columns: insertions are missing from the source, deletions from the
 * target.
 */
import type { DiffItem } from '@/api/essays/essayResult'

export interface ContrastPiece {
  text: string
  isChanged: boolean
}

/** The pupil's text and the new one, side by side. */
export function buildContrastColumns(list?: DiffItem[] | null) {
  const source: ContrastPiece[] = []
  const target: ContrastPiece[] = []
  for (const run of list ?? []) {
    const isChanged = run.type !== 'EQUAL'
    if (run.type !== 'INSERT') source.push({ text: run.source, isChanged })
    // Equal runs supply `source` to both columns, so their `target` is never read.
    if (run.type !== 'DELETE') target.push({ text: isChanged ? run.target : run.source, isChanged })
  }
  return { source, target }
}
