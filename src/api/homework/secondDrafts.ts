import { apiClient } from '@/api/apiClient'

declare module '@/api/calls' {
  interface Calls {
    /** Also asked for homework that is no second draft. */
    'POST /user/homework/second/hasSubmitFirstHomework/:homeworkId': {
      body: { homeworkId: string; studentId: string }
      reply: boolean
    }
  }
}

/** Without a first draft, the service refuses a pupil's second. */
export const hasFirstDraft = (homeworkId: string, studentId: string) =>
  apiClient.post(
    '/user/homework/second/hasSubmitFirstHomework/:homeworkId',
    { homeworkId },
    { homeworkId, studentId },
  )
