import type { AnalysisRule } from '@/api/scores/analysis'

const pointsAt = (percent: number, fullScore: number) => Math.round((percent * fullScore) / 100)

/** Until the teacher has set others: 90, 70 and 60 % of the full score. */
export function defaultRule(fullScore: number): AnalysisRule {
  const [excellent, good, pass] = [90, 70, 60].map((percent) => pointsAt(percent, fullScore))
  return {
    fullScore,
    excellent: { min: excellent, max: fullScore },
    good: { min: good, max: excellent - 1 },
    pass: { min: pass, max: good - 1 },
    low: { min: 0, max: pass - 1 },
  }
}

/** How many scores lie in each band. Half a point below a band belongs to the one beneath. */
function countBands(scores: number[], minimums: number[]) {
  const bandOf = (score: number) => minimums.findIndex((min) => score >= min)
  const bands = scores.map(bandOf)
  return minimums.map((_, index) => bands.filter((band) => band === index).length)
}

/** Fractions of 1. */
export function ratesOf(scores: number[], { excellent, good, pass }: AnalysisRule) {
  const counts = countBands(scores, [excellent.min, good.min, pass.min, 0])
  const [excellentRate, goodRate, passRate, lowRate] = counts.map(
    (count) => Math.round((count / (scores.length || 1)) * 10_000) / 10_000,
  )
  return { excellentRate, goodRate, passRate, lowRate }
}

/** By tenths of the full score. */
export function segmentsOf(scores: number[], fullScore: number) {
  const minimums = [90, 80, 70, 60].map((percent) => pointsAt(percent, fullScore))
  const counts = countBands(scores, [...minimums, 0])
  const names = minimums.map((min, index) =>
    index ? `${min}-${minimums[index - 1] - 1}分` : `${min}-${fullScore}分`,
  )
  return [...names, `${minimums.at(-1)}分以下`].map((name, index) => ({
    name,
    count: counts[index],
  }))
}
