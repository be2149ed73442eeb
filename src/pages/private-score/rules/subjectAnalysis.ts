/*
 * Turns the service's analysis of a subject into values ready to show: rate cards, segment bars
 * and ranking rows. The three exported functions don't depend on each other, and each accepts an
 * analysis whose lists are missing. Figures pass through numberOf, so that numeric text counts as
 * a number and anything unusable as 0.
 */
import type { RateKey, SubjectAnalysis } from '@/api/scores/analysis'

interface Rate {
  key: RateKey
  title: string
  color: string
}

const rates: Rate[] = [
  { key: 'excellent', title: '优秀率', color: '#10b981' },
  { key: 'good', title: '良好率', color: '#6366f1' },
  { key: 'pass', title: '及格率', color: '#f59e0b' },
  { key: 'low', title: '低分率', color: '#ef4444' },
]

const numberOf = (value: unknown) => {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}

/** The service sends 0.855 or 85.5. */
function percentageOf(value: unknown): number {
  // Exactly 1 counts as a fraction and gives 100, whereas 25 stays 25.
  const rate = numberOf(value)
  return rate > 0 && rate <= 1 ? rate * 100 : rate
}

/**
 * The highest rate needs only its lower bound and the lowest only its upper one; those between
 * need both. Testing the type lets a bound of 0 count.
 */
function thresholdOf({ analysisRule }: SubjectAnalysis, key: RateKey): string {
  const { min, max } = analysisRule?.[key] ?? {}
  const hasMin = typeof min === 'number'
  const hasMax = typeof max === 'number'
  if (key === 'excellent') return hasMin ? `>=${min}分` : '--'
  if (key === 'low') return hasMax ? `<=${max}分` : '--'
  return hasMin && hasMax ? `${min}-${max}分` : '--'
}

export function rateCards(analysis: SubjectAnalysis) {
  const present = (analysis.rankList ?? []).filter(({ absent }) => !absent).length
  return rates.map((rate) => {
    // The pupils are counted from the unrounded percentage; rounding to one decimal is only for
    // show.
    const percentage = percentageOf(analysis.rateStat?.[`${rate.key}Rate`])
    return {
      ...rate,
      threshold: thresholdOf(analysis, rate.key),
      percentage: Math.round(percentage * 10) / 10,
      pupils: Math.round((percentage / 100) * present),
    }
  })
}

/** The longest bar fills its line. */
export function segmentBars({ scoreSegments }: SubjectAnalysis) {
  const segments = (scoreSegments ?? []).map(({ name, count }) => ({
    name: name ?? '',
    count: numberOf(count),
  }))
  // The 1 prevents a division by 0 when all counts are 0, and keeps Math.max from giving -Infinity
  // for an empty list.
  const largest = Math.max(1, ...segments.map(({ count }) => count))
  return segments.map((segment) => ({ ...segment, share: segment.count / largest }))
}

/**
 * From the best down. Where the service names no rank, it is the place on its list; who was absent
 * has none.
 */
export const rankRows = ({ rankList }: SubjectAnalysis) =>
  (rankList ?? [])
    .map(({ studentName, score, rank, absent }, index) => ({
      name: studentName ?? '',
      score: numberOf(score),
      rank: absent ? undefined : numberOf(rank) || index + 1,
    }))
    .sort((a, b) => (a.rank ?? Infinity) - (b.rank ?? Infinity) || 0)
