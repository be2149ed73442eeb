import type { ScanSubmitInfo, ScanSubmitInfoItem } from '@/api/scanHomework/scanHomework'

/** The pupils of a reply, in either of its shapes. */
export function submitInfoOf(reply: ScanSubmitInfo | null): ScanSubmitInfoItem[] {
  if (Array.isArray(reply)) return reply
  return reply?.records ?? reply?.submittedList ?? []
}
