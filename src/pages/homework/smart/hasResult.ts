import { isGraded } from '@/components/records/recordState'

/** As `isGraded`, for homework marked by the AI, of which some statuses come in Chinese. */
export const hasResult = (work: { status: string }) =>
  isGraded(work) || ['已批改', '已审核', '已点评'].includes(work.status)
