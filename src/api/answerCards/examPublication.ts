import { apiClient } from '@/api/apiClient'
import type { ReminderResult } from '@/api/reminders'
import { noReply } from './AnswerCardError'
import { examCardClient } from './answerCardClient'

/* The results of an exam, as the parents of one class may see them. */

export interface VisibleConfig {
  totalScore?: boolean | null
  questionScores?: boolean | null
  annotatedImages?: boolean | null
  comments?: boolean | null
  classAverage?: boolean | null
}

export type SubmissionState =
  | 'viewed'
  | 'published'
  | 'ready'
  | 'pending_review'
  | 'grading'
  | 'failed'
  | 'unassigned'

export interface ParentPublishState {
  published?: boolean | null
  /** How many submissions are in each state; a missing count is 0. */
  counts?: Partial<Record<SubmissionState, number | null>> | null
  visibleConfig?: VisibleConfig | null
  submissions?: PublishedSubmission[] | null
}

export interface PublishedSubmission {
  submissionId: string
  studentName?: string | null
  studentNo?: string | null
  state?: SubmissionState | null
}

export interface ExamRemindResult extends ReminderResult {
  /** Parents who have not seen the results. */
  targetCount?: number | null
}

interface StateReply {
  data: ParentPublishState
}

declare module '@/api/calls' {
  interface Calls {
    'GET /answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/parent-publish': {
      query: { classId: string }
      reply: StateReply
    }
    /** Publishes, or changes what parents may see of what is published. */
    'POST /answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/parent-publish': {
      again: 'same'
      body: { classId: string; visibleConfig: VisibleConfig; includePendingReview: boolean }
      reply: StateReply
    }
    'POST /answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/parent-publish/revoke': {
      again: 'same'
      body: { classId: string }
      reply: StateReply
    }
    /** Reminds the parents who have not seen the results. */
    'POST /user/exam/remind/:examConfigId/:classId': {
      again: 'adds'
      body: object
      reply: ExamRemindResult
    }
  }
}

/** What one class got in an exam. */
export interface ExamOfClass {
  examConfigId: string
  classId: string
}

const path = '/answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/parent-publish'

/** Every reply has the state: without it, nothing was published or revoked. */
const state = { needs: 'data' } as const
const change = { ...state, ifLost: 'reload' } as const

export const getPublication = async ({ examConfigId, classId }: ExamOfClass) =>
  (await examCardClient.get(path, { examConfigId }, { params: { classId }, ...state })).data

export const publishResults = async (
  { examConfigId, classId }: ExamOfClass,
  options: { visibleConfig: VisibleConfig; includePendingReview: boolean },
) => (await examCardClient.post(path, { examConfigId }, { classId, ...options }, change)).data

export const revokeResults = async ({ examConfigId, classId }: ExamOfClass) =>
  (await examCardClient.post(`${path}/revoke`, { examConfigId }, { classId }, change)).data

export const remindParents = (exam: ExamOfClass) =>
  apiClient
    .post(
      '/user/exam/remind/:examConfigId/:classId',
      { ...exam },
      {},
      { keepsSession: true, timeout: 30_000, ifLost: 'reminder' },
    )
    .catch(noReply)
