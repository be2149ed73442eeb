import { apiClient } from '@/api/apiClient'

/** One pupil's place, as the service computes it. */
export interface CheckinRankEntry {
  studentId: string
  rank?: number
  studentName?: string | null
  studentNo?: string | null
  completedDays?: number
  /** Ready to be shown: 85%. */
  rate?: string | null
}

export interface CheckinRankBoard {
  openedDays?: number
  list?: CheckinRankEntry[] | null
}

/** One day of one pupil. */
export interface CheckinDayRecord {
  checkInDayId: string
  checkinDate?: string | null
  /** Missing: the pupil didn't check in. */
  checkInSubmissionId?: string | null
  isLate?: boolean | null
  isExcellent?: boolean | null
  isCommented?: boolean | null
}

declare module '@/api/calls' {
  interface Calls {
    /** "true": the present week alone. */
    'GET /user/checkin/rank/list/:checkInId': {
      query: { week: 'true' | 'false' }
      reply: CheckinRankBoard
    }
    'GET /user/checkin/rank/student/:checkInId/:studentId': { reply: CheckinDayRecord[] | null }
  }
}

export const getCheckinRanks = (checkInId: string, isWeek: boolean) =>
  apiClient.get(
    '/user/checkin/rank/list/:checkInId',
    { checkInId },
    { params: { week: isWeek ? 'true' : 'false' } },
  )

/** Anything but a list counts as no days. */
export async function getPupilCheckins(
  checkInId: string,
  studentId: string,
): Promise<CheckinDayRecord[]> {
  const path = '/user/checkin/rank/student/:checkInId/:studentId'
  const days = await apiClient.get(path, { checkInId, studentId })
  return Array.isArray(days) ? days : []
}
