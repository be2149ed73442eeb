import { apiClient } from '@/api/apiClient'
import type { EssayStatus } from '@/api/essays/essays'
import type { EssayLanguage, GradingStandard } from '@/api/questions/questions'

/** When a homework opens and closes. Times are local: 2026-03-05 08:00:00. */
export interface PublishParams {
  /** Null: at once. */
  publishTime: string | null
  /** Null: never closes. */
  deadline: string | null
  /** Null: pupils are not reminded. */
  remindTime: string | null
  /** Settings that the app doesn't know are sent back unchanged. */
  settings: { enableHomeworkReward: boolean; allowResubmit: boolean; [name: string]: unknown }
}

export interface NewEssayHomework {
  homeworkInfo: PublishParams & {
    /** Null: essays are graded by the service's own standard, without a score. */
    questionInfo: GradingStandard | null
    /** Only without a question, which otherwise gives both. */
    name?: string
    subject?: EssayLanguage
  }
  classIds: string[]
}

/** An essay homework as the list of its class has it. */
export interface ClassHomework {
  id: string
  name: string
  subject?: EssayLanguage | null
  questionInfo?: { writingRequest?: string | null } | null
  createTime: string
}

/** One pupil's submission. */
export interface EssaySubmission {
  answerId: string
  /** The pupil's name. */
  name: string
  status: EssayStatus
}

/** Which pupils of a homework's class a request lists. */
export const PupilFilter = { all: 0, notSubmitted: 1, submitted: 2 } as const

export type PupilFilter = (typeof PupilFilter)[keyof typeof PupilFilter]

declare module '@/api/calls' {
  interface Calls {
    /** Creates one homework for each class. The reply names the one whose page opens next. */
    'POST /user/homework/manage/createV2': {
      body: NewEssayHomework
      reply: { homeworkId: string; classId: string }
    }
    'POST /user/homework/manage/list/:classId': { reply: ClassHomework[] }
    /** Also for the invitation, which pupils and parents open without an account. */
    'GET /user/homework/manage/:homeworkId': { reply: ClassHomework }
    'POST /user/homework/manage/submitInfo/:homeworkId': {
      body: { studentName: string; type: PupilFilter }
      reply: EssaySubmission[]
    }
  }
}

export const createEssayHomework = (homework: NewEssayHomework) =>
  apiClient.post('/user/homework/manage/createV2', homework)

export const getClassHomework = (classId: string) =>
  apiClient.post('/user/homework/manage/list/:classId', { classId })

export const getInvitedHomework = (homeworkId: string) =>
  apiClient.get('/user/homework/manage/:homeworkId', { homeworkId }, { withoutSession: true })

export const getEssaySubmissions = (homeworkId: string) =>
  apiClient.post(
    '/user/homework/manage/submitInfo/:homeworkId',
    { homeworkId },
    { studentName: '', type: PupilFilter.submitted },
  )
