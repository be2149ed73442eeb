import type { LevelStandard, ScoreRecord, StoredScore, StoredSubject } from './sheets'

export const defaultStandard = (): LevelStandard => ({
  fullScore: 100,
  fullLabel: '满分',
  levels: [
    { label: 'A', minScore: 90 },
    { label: 'B', minScore: 80 },
    { label: 'C', minScore: 70 },
    { label: 'D', minScore: 60 },
    { label: 'E', minScore: 0 },
  ],
})

/** Undefined below the lowest level. */
export function levelOf({ fullScore, fullLabel, levels }: LevelStandard, score: number) {
  if (score >= fullScore) return fullLabel
  return levels.find(({ minScore }) => score >= minScore)?.label
}

const toHundredths = (value: number) => Math.round(value * 100) / 100

const sum = (scores: number[]) => toHundredths(scores.reduce((total, score) => total + score, 0))

/** Equal scores share a rank, and the next one is as many places lower: 1, 2, 2, 4. */
export const rankOf = (score: number, scores: number[]) =>
  1 + scores.filter((other) => other > score).length

/** Of the pupils who were there; undefined when nobody was. */
export function figuresOf(scores: number[]) {
  if (!scores.length) return undefined
  const sorted = scores.toSorted((a, b) => a - b)
  const middle = (sorted.length - 1) / 2
  return {
    average: toHundredths(sum(scores) / scores.length),
    highest: sorted.at(-1)!,
    lowest: sorted[0],
    median: toHundredths((sorted[Math.floor(middle)] + sorted[Math.ceil(middle)]) / 2),
  }
}

const present = (items: StoredScore[]) => items.filter(({ isAbsent }) => !isAbsent)

export const scoresIn = (records: ScoreRecord[], subject: string) =>
  records
    .flatMap(({ items }) => present(items))
    .filter((item) => item.subject === subject)
    .map(({ score }) => score)

/** Undefined for a pupil who missed the whole exam. */
export function totalOf({ items }: ScoreRecord): number | undefined {
  const scores = present(items).map(({ score }) => score)
  return scores.length ? sum(scores) : undefined
}

export const totalsOf = (records: ScoreRecord[]) =>
  records.map(totalOf).filter((total) => total !== undefined)

/** The first subject's standard rates the share of the full scores that the pupil has reached. */
export function totalLevelOf(record: ScoreRecord, subjects: StoredSubject[]) {
  const taken = present(record.items).map(({ subject }) => subject)
  const standards = subjects
    .filter(({ subject }) => taken.includes(subject))
    .map(({ scoreLevel }) => scoreLevel)
  const total = totalOf(record)
  if (total === undefined || !standards.length) return undefined
  const fullScore = sum(standards.map((standard) => standard.fullScore))
  return levelOf(standards[0], (total / fullScore) * standards[0].fullScore)
}
