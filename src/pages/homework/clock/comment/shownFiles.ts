import type { CheckinSubmissionRow } from '@/api/checkin/checkinRecords'
import { toShownFiles, type ShownFile } from '@/components/attachments/attachFiles'

/**
 * What a pupil has handed in on a day. Pictures that the teacher has written on take the place of the
 * pupil's own.
 */
export function shownFiles({ attachments, markData }: CheckinSubmissionRow): ShownFile[] {
  const files = toShownFiles(attachments)
  if (!markData?.files?.length) return files
  const marked = markData.files.flatMap(({ url }): ShownFile[] =>
    url ? [{ url, type: 'IMAGE' }] : [],
  )
  return [...marked, ...files.filter(({ type, isSignature }) => type !== 'IMAGE' || isSignature)]
}
