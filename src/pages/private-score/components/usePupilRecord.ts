/*
 * Takes both ids from the page's query once, and hands them out with a loader bound to them.
 */
import { getScoreRecord } from '@/api/scores/records'
import { decodeQueryValue, usePage } from '@/platform/pages'

/** The pupil's record that the page's address names. */
export function usePupilRecord() {
  const { query } = usePage()
  const sheetId = decodeQueryValue(query.sheetId || query.examId)
  const recordId = decodeQueryValue(query.recordId)
  // `load` does not check this itself.
  const isNamed = Boolean(sheetId && recordId)
  return { sheetId, recordId, isNamed, load: () => getScoreRecord(sheetId, recordId) }
}
