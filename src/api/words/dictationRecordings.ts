import { apiClient } from '@/api/apiClient'
import type { ZcQuestionItem } from './wordQuestions'

declare module '@/api/calls' {
  interface Calls {
    'GET /user/zc/question/dictation/generateStatus/:id': { reply: boolean }
    'GET /user/zc/question/english/dictation/generateStatus/:id': { reply: boolean }
  }
}

/** Saving a dictation has its words recorded, which takes the service half a minute. */
export async function isRecorded({ id, subject }: Pick<ZcQuestionItem, 'id' | 'subject'>) {
  const path = subject === 'Chinese' ? 'dictation' : 'english/dictation'
  return (await apiClient.get(`/user/zc/question/${path}/generateStatus/:id`, { id })) === true
}
