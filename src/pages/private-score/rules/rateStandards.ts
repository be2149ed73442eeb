import type { AnalysisRule, RateKey, SubjectAnalysis } from '@/api/scores/analysis'

/** From which share of the full score on a pupil counts as excellent, good or passing. */
export interface RateStandards {
  /** Undefined while the field is empty. */
  fullScore: number | undefined
  /** Whole percentages. */
  excellent: number
  good: number
  pass: number
}

/** The rates whose lower end the teacher can move, from the highest down. */
export type MovableRate = Exclude<RateKey, 'low'>

export const defaultStandards = (): RateStandards => ({
  fullScore: 100,
  excellent: 90,
  good: 70,
  pass: 60,
})

/** Multiplied first, 70 % of 85 points would become 60 instead of 59. */
const pointsAt = (percentage: number, fullScore = 0) => Math.round((percentage / 100) * fullScore)

export function fourRateRule({ fullScore, ...percentages }: RateStandards): AnalysisRule {
  const full = fullScore || 100
  const excellent = pointsAt(percentages.excellent, full)
  const good = pointsAt(percentages.good, full)
  const pass = pointsAt(percentages.pass, full)
  return {
    fullScore: full,
    excellent: { min: excellent, max: full },
    good: { min: good, max: Math.max(good, excellent - 1) },
    pass: { min: pass, max: Math.max(pass, good - 1) },
    low: { min: 0, max: Math.max(0, pass - 1) },
  }
}

/** The standards that an analysis was made by; the usual ones where it doesn't name them. */
export function standardsOf({ analysisRule, fullScore }: SubjectAnalysis): RateStandards {
  const full = Number(analysisRule?.fullScore || fullScore) || 100
  const percentage = (rate: MovableRate) => {
    const min = analysisRule?.[rate]?.min
    return typeof min === 'number' ? Math.round((min / full) * 100) : defaultStandards()[rate]
  }
  return {
    fullScore: full,
    excellent: percentage('excellent'),
    good: percentage('good'),
    pass: percentage('pass'),
  }
}

/** A rate that is moved takes lower ones along, and stops at the next higher one. */
export function moveRate(
  standards: RateStandards,
  rate: MovableRate,
  value: number,
): RateStandards {
  const moved = { ...standards, [rate]: value }
  const good = Math.min(moved.good, moved.excellent)
  return { ...moved, good, pass: Math.min(moved.pass, good) }
}

/** Two rates may have met: the range always includes the present value. */
export function boundsOf({ excellent, good, pass }: RateStandards, rate: MovableRate) {
  const bounds = {
    excellent: { min: Math.min(excellent, good + 1), max: Math.max(excellent, 99) },
    good: { min: Math.min(good, pass + 1), max: excellent },
    pass: { min: Math.min(pass, 1), max: good },
  }
  return bounds[rate]
}

export const isInOrder = ({ excellent, good, pass }: RateStandards) =>
  excellent > good && good > pass

/** What the standards mean in points: the lower and the upper end of each rate. */
export function rateRanges(standards: RateStandards): Record<RateKey, [string, string]> {
  const { fullScore = 0, excellent, good, pass } = standards
  const points = (percentage: number) => pointsAt(percentage, fullScore)
  const lower = (percentage: number) => `${percentage}% (${points(percentage)}分及以上)`
  const upper = (percentage: number, highest: number) =>
    `${percentage}% (${highest}${highest === fullScore ? '分及以下' : '分以下'})`
  return {
    excellent: [lower(excellent), upper(100, fullScore)],
    good: [lower(good), upper(excellent, Math.max(points(good), points(excellent) - 1))],
    pass: [lower(pass), upper(good, Math.max(points(pass), points(good) - 1))],
    low: ['0% (0分及以上)', `<${pass}% (${Math.max(0, points(pass) - 1)}分以下)`],
  }
}
