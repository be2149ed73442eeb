import { apiClient } from '@/api/apiClient'
import type { EssayStatus } from '@/api/essays/essays'
import type { EssayLanguage, GradingStandard } from '@/api/questions/questions'

/** When a homework opens and closes. Times are local: 2026-03-05 08:00:00. */
export interface PublishParams {
  /** None: at once. */
  publishTime: string | null
  /** None: never closes. */
  deadline: string | null
  /** None: pupils are not reminded. */
  remindTime: string | null
  /** May hold more than the app knows, which goes back unchanged. */
  settings: { enableHomeworkReward: boolean; allowResubmit: boolean; [name: string]: unknown }
}

export interface NewEssayHomework {
  homeworkInfo: PublishParams & {
    /** None: essays are graded by the service's own standard, without a score. */
    questionInfo: GradingStandard | null
    /** Only without a question, which otherwise gives both. */
    name?: string
    subject?: EssayLanguage
  }
  classIds: string[]
}

/** Gives the homework of the class whose page is to be shown. */
export const createEssayHomework = (homework: NewEssayHomework) =>
  apiClient.post<{ homeworkId: string; classId: string }>(
    '/user/homework/manage/createV2',
    homework,
  )

/** What one pupil has handed in. */
export interface EssaySubmission {
  answerId: string
  /** The pupil's. */
  name: string
  status: EssayStatus
}

export const getEssaySubmissions = (homeworkId: string) =>
  apiClient.post<EssaySubmission[]>(`/user/homework/manage/submitInfo/${homeworkId}`, {
    studentName: '',
    type: 2,
  })
