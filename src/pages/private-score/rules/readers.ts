import type { RecordReadState } from '@/api/scores/records'
import type { SheetRecord } from '@/api/scores/sheets'

/** A pupil of a score sheet, and whether the parents have read the scores. */
export interface ScoreReader {
  /** Empty when the service sent none; the pupil's record can't be opened then. */
  recordId: string
  studentName: string
  isRead: boolean
  viewTime?: string | null
  isSigned: boolean
}

const idOf = ({ id }: { id?: string | number | null }) => String(id ?? '')

/**
 * The sheet says which pupils there are, and in which order. Records are told apart by their own id:
 * pupils whom the teacher typed in have no other.
 */
export function readersOf(records: SheetRecord[], states: RecordReadState[]): ScoreReader[] {
  const stateOf = new Map<string, RecordReadState>()
  for (const state of states) {
    // Parents may have read it between the two lists, which then both have the record.
    if (stateOf.get(idOf(state))?.status !== 'VIEWED') stateOf.set(idOf(state), state)
  }
  return records.map((record) => {
    const recordId = idOf(record)
    const state = recordId ? stateOf.get(recordId) : undefined
    return {
      recordId,
      studentName: record.studentName ?? '',
      isRead: state?.status === 'VIEWED',
      viewTime: state?.viewTime,
      isSigned: Boolean(state?.signatureUrl || state?.signatureTime),
    }
  })
}
