import type { ScanCounts } from '@/api/scanHomework/scanHomework'

/** The pupils of the class as the page knows them; none until they are loaded. */
interface Roster {
  size: number
  submitted: number
}

const names = ['totalCount', 'submittedCount', 'notSubmittedCount'] as const

/** A count that the service gave; it may leave out any of them. */
const known = (count: unknown) => {
  const number = count == null ? NaN : Number(count)
  return Number.isFinite(number) && number >= 0 ? number : undefined
}

/** The latest counts of the service, brought into line with the pupils of the class. */
export function mergeCounts(counts: ScanCounts, given: ScanCounts, roster: Roster): ScanCounts {
  const [total, submitted, missing] = names.map((name) => known(given[name]) ?? known(counts[name]))
  if (!roster.size) {
    return { totalCount: total, submittedCount: submitted, notSubmittedCount: missing }
  }
  const totalCount = total ?? roster.size
  const submittedCount = Math.max(submitted ?? 0, roster.submitted)
  const notSubmittedCount = Math.min(
    totalCount,
    missing ?? Math.max(0, totalCount - submittedCount),
  )
  return { totalCount, submittedCount, notSubmittedCount }
}

export function shownCounts(counts: ScanCounts, roster: Roster) {
  const total = known(counts.totalCount) ?? roster.size
  const submitted = known(counts.submittedCount) ?? roster.submitted
  const missing = known(counts.notSubmittedCount) ?? Math.max(0, total - submitted)
  const percent = total ? Math.min(100, Math.round((submitted / total) * 100)) : 0
  return { total, submitted, missing, percent }
}
