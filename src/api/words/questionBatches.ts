import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'

/* The batches in which sheets of one question were graded the first way, without a class. */

export interface QuestionBatch {
  id: string
  questionName?: string | null
  createTime: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/record/batch/page/:quesId': {
      again: 'reads'
      body: PageRequest
      reply: PageResult<QuestionBatch>
    }
    /** With its sheets. */
    'DELETE /user/zc/record/deleteBatch/:batchId': { again: 'same' }
  }
}

export const getQuestionBatches = (quesId: string, request: PageRequest) =>
  apiClient.post('/user/zc/record/batch/page/:quesId', { quesId }, request)

export const deleteQuestionBatch = (batchId: string) =>
  apiClient.delete('/user/zc/record/deleteBatch/:batchId', { batchId })
