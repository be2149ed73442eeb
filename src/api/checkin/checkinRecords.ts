import { apiClient } from '@/api/apiClient'
import type { HandedInFile } from '@/api/smartGrading/commonWorks'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'

/** One scheduled day of a check-in task. Times are local: 2026-03-05 23:59:59. */
export interface CheckinDay {
  /** `checkInDayId` in requests. */
  id: string
  /** 2026-03-05 */
  checkinDate?: string | null
  openTime?: string | null
  deadlineTime?: string | null
  /** Null: nothing can be handed in late. */
  lateDeadlineTime?: string | null
  description?: string | null
  /** Empty: those of the task apply. */
  attachments?: AttachFile[] | null
  submitType?: string | null
  submitAction?: 'NOT_OPEN' | 'SUBMIT' | 'LATE' | 'CLOSED' | null
  /** Counted from 1. */
  dayIndex?: number
  submittedCount?: number
  notSubmittedCount?: number
}

/** Which pupils of a day are listed, or exported. */
export interface CheckinListQuery {
  checkInId: string
  checkInDayId: string
  /** 1: who has checked in. 2: who has not. */
  status: 1 | 2
  /** Null: any. 1: waits for a comment. 2: has one. */
  commentStatus: 1 | 2 | null
  onlyExcellent: boolean
  onlyLate: boolean
  /** Empty: everybody. */
  studentName: string
}

/** What one pupil handed in on one day, if anything. */
export interface CheckinSubmissionRow {
  studentId: string
  studentName?: string | null
  studentNo?: string | null
  /** Empty: nothing. */
  submissionId?: string | null
  /** "TEACHER": the teacher checked in for the pupil. */
  source?: string | null
  isLate?: boolean | null
  isExcellent?: boolean | null
  isCommented?: boolean | null
  /* Ready to be shown. */
  firstSubmitTime?: string | null
  lastSubmitTime?: string | null
  content?: string | null
  attachments?: HandedInFile[] | null
  /** Pictures that the teacher has marked on the maker's web page. */
  markData?: { files?: Array<{ url?: string | null }> | null } | null
  /** "A+", "A", "B", "C", or empty. */
  score?: string | null
  comments?: CheckinComment[] | null
}

export interface CheckinComment {
  id?: string | number | null
  createTime?: string | null
  content?: { content?: string | null; attachFiles?: AttachFile[] | null } | null
}

export interface CheckinSubmitInfo {
  day?: CheckinDay | null
  submittedCount?: number
  notSubmittedCount?: number
  pendingCommentCount?: number
  commentedCount?: number
  excellentCount?: number
  lateCount?: number
  list?: CheckinSubmissionRow[] | null
}

/** One comment for one or many check-ins. */
export interface CheckinCommentRequest {
  checkInSubmissionIds: string[]
  /** Null: no mark. */
  score: string | null
  /** Null: stays as it is. */
  isExcellent: boolean | null
  comment: { content: string; attachFiles: Array<{ url: string; type: 'IMAGE' }> } | null
}

export interface AgentCheckinResult {
  successCount?: number
  skippedCount?: number
  skipped?: Array<{ studentName?: string | null; reason?: string | null }> | null
}

export interface CheckinRemindResult {
  unsubmittedCount?: number
  remindCount?: number
  /** Their parents don't follow the service account. */
  unfollowCount?: number
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/checkin/task/day/list/:checkInId': { reply: CheckinDay[] | null }
    'POST /user/checkin/record/submitInfo': {
      again: 'reads'
      /** A single check-in is looked up without filters. */
      body: Pick<CheckinListQuery, 'checkInId' | 'checkInDayId' | 'status'> &
        Partial<CheckinListQuery>
      reply: CheckinSubmitInfo
    }
    'POST /user/checkin/record/comment': {
      again: 'adds'
      body: CheckinCommentRequest
      reply: unknown
    }
    'POST /user/checkin/record/agentSubmit': {
      again: 'refused'
      body: { checkInDayId: string; studentIds: string[] }
      reply: AgentCheckinResult | null
    }
    'DELETE /user/checkin/record/submission/:checkInSubmissionId': { again: 'same'; reply: unknown }
    'POST /user/checkin/record/remind': {
      again: 'adds'
      body: { checkInId: string; checkInDayId: string }
      reply: CheckinRemindResult | null
    }
  }
}

/** Anything but a list counts as no days. */
export async function getCheckinDays(checkInId: string): Promise<CheckinDay[]> {
  const days = await apiClient.get('/user/checkin/task/day/list/:checkInId', { checkInId })
  return Array.isArray(days) ? days : []
}

export const getCheckinSubmitInfo = (query: CheckinListQuery) =>
  apiClient.post('/user/checkin/record/submitInfo', query)

/** Everybody who has checked in on a day. */
export const getCheckinSubmissions = (checkInId: string, checkInDayId: string) =>
  apiClient.post('/user/checkin/record/submitInfo', { checkInId, checkInDayId, status: 1 })

export const commentCheckins = (request: CheckinCommentRequest) =>
  apiClient.post('/user/checkin/record/comment', request, { ifLost: 'comment' })

/** Checks pupils in, as if they had done it. */
export const checkInFor = async (
  checkInDayId: string,
  studentIds: string[],
): Promise<AgentCheckinResult> =>
  (await apiClient.post(
    '/user/checkin/record/agentSubmit',
    { checkInDayId, studentIds },
    { ifLost: 'reload' },
  )) ?? {}

export const deleteCheckinSubmission = (checkInSubmissionId: string) =>
  apiClient.delete('/user/checkin/record/submission/:checkInSubmissionId', { checkInSubmissionId })

export const remindCheckinDay = async (
  checkInId: string,
  checkInDayId: string,
): Promise<CheckinRemindResult> =>
  (await apiClient.post(
    '/user/checkin/record/remind',
    { checkInId, checkInDayId },
    { ifLost: 'reminder' },
  )) ?? {}
