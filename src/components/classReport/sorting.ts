import { toNumber } from './figures'

/** By which field a table is sorted. */
export interface Sorting {
  key: string
  isAscending: boolean
}

export const byRank: Sorting = { key: 'classRank', isAscending: true }

/** A tap on the same head reverses the order. Ranks begin with the first, all else with the most. */
export const nextSorting = (now: Sorting | undefined, key: string): Sorting => ({
  key,
  isAscending: now?.key === key ? !now.isAscending : key === byRank.key,
})

/** Rows without a value come last in both directions; equal ones keep their order. Blank text is 0. */
export function sortRows<Row extends object>(rows: Row[], { key, isAscending }: Sorting): Row[] {
  const sign = isAscending ? 1 : -1
  const valueOf = (row: Row) => toNumber(row[key as keyof Row] ?? undefined)
  return [...rows].sort((a, b) => {
    const [first, second] = [valueOf(a), valueOf(b)]
    return sign * (first - second) || Number(isNaN(first)) - Number(isNaN(second))
  })
}
