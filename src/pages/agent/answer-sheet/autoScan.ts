import type { ProbeMeasures } from './probe/analyzeProbeFrame'

/** What the automatic scan remembers of the views before. */
export interface AutoScanState {
  /** Views in succession that hardly differed from the one before. */
  stableCount: number
  previous?: number[]
  /** The card in view has been sent, and was not taken away yet. */
  captured: boolean
}

export const firstView: AutoScanState = { stableCount: 0, captured: false }

export const holdHint = '放好答题卡，保持不动'
export const takenHint = '✓ 已拍到，换下一张'

const leastPaper = 0.3
const inkRange = [0.008, 0.5]
const stillLimit = 6
const newCardLimit = 12
const stableViews = 2

/** Decides about one view: is its photo sent, and what is remembered? */
export function judgeView(
  { stableCount, previous, captured }: AutoScanState,
  { paperRatio, inkRatio, signature }: ProbeMeasures,
): { state: AutoScanState; isSent: boolean } {
  const isCard = paperRatio >= leastPaper && inkRatio >= inkRange[0] && inkRatio <= inkRange[1]
  const difference = differenceOf(previous, signature)
  const next = (count: number, isCaptured: boolean, isSent = false) => ({
    state: { stableCount: count, previous: signature, captured: isCaptured },
    isSent,
  })

  if (captured) return next(0, isCard && !(difference !== undefined && difference >= newCardLimit))
  const isStill = isCard && difference !== undefined && difference <= stillLimit
  if (!isStill) return next(0, false)
  return stableCount + 1 < stableViews ? next(stableCount + 1, false) : next(0, true, true)
}

/** The mean difference; undefined where there is nothing to compare. */
function differenceOf(before: number[] | undefined, now: number[]): number | undefined {
  if (before?.length !== now.length) return undefined
  return now.reduce((sum, value, field) => sum + Math.abs(value - before[field]), 0) / now.length
}
