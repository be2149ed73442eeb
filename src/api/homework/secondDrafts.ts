import { apiClient } from '@/api/apiClient'

/** How a homework belongs to another that has the other draft of the same essays. */
export interface HomeworkDraftType {
  /** It has the second drafts. */
  second?: boolean | null
  /** The homework with the other drafts; empty if there is none. */
  relationId?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/homework/second/getHomeworkType/:homeworkId': {
      again: 'reads'
      reply: HomeworkDraftType
    }
    /** Returns the id of the new homework. */
    'POST /user/homework/second/createHomework/:homeworkId': {
      again: 'refused'
      reply: string | null
    }
    /** Also asked for homework that is no second draft. */
    'POST /user/homework/second/hasSubmitFirstHomework/:homeworkId': {
      again: 'reads'
      body: { homeworkId: string; studentId: string }
      reply: boolean
    }
  }
}

export const getDraftType = (homeworkId: string) =>
  apiClient.post('/user/homework/second/getHomeworkType/:homeworkId', { homeworkId })

export const createSecondDraft = (homeworkId: string) =>
  apiClient.post('/user/homework/second/createHomework/:homeworkId', { homeworkId }, undefined, {
    ifLost: 'reload',
  })

/** Without a first draft, the service refuses a pupil's second. */
export const hasFirstDraft = (homeworkId: string, studentId: string) =>
  apiClient.post(
    '/user/homework/second/hasSubmitFirstHomework/:homeworkId',
    { homeworkId },
    { homeworkId, studentId },
  )
