import type { ReportRow } from '@/api/words/wordReport'

export const plain = (value: unknown) => (value == null || value === '' ? '--' : String(value))

/** A fraction as a percentage. One that was left out is a dash, but null is 0. */
export function percent(rate: unknown): string {
  if (rate === undefined || Number.isNaN(Number(rate))) return '--'
  return `${Number((share(rate) || 0).toFixed(1))}%`
}

/** From 0 to 100, for the width of a bar. */
export function share(rate: unknown): number {
  const value = Number(rate) * 100
  return Number.isNaN(value) ? 0 : Math.min(100, Math.max(0, value))
}

export type SortKey = 'correctNum' | 'correctRate' | 'score' | 'classRank'

export interface Sorting {
  key: SortKey
  isAscending: boolean
}

/** A tap on the same head turns the order round. Ranks begin with the first, all else with the most. */
export const nextSorting = (now: Sorting, key: SortKey): Sorting => ({
  key,
  isAscending: now.key === key ? !now.isAscending : key === 'classRank',
})

/** Those without a value come last, whatever the order. */
export function sortRows(rows: ReportRow[], { key, isAscending }: Sorting): ReportRow[] {
  const sign = isAscending ? 1 : -1
  return rows.toSorted((a, b) => {
    const [first, second] = [a[key], b[key]]
    if (first == null || second == null) return Number(first == null) - Number(second == null)
    return sign * (Number(first) - Number(second))
  })
}
