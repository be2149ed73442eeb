import { apiClient } from '@/api/apiClient'
import type { UploadWorkItem } from '@/api/essays/essays'

/** A stack of sheets, one work for each pupil. */
export interface WordBatch {
  zcList: UploadWorkItem[]
  /** Empty: the default standard of the type. */
  zcQuestionId: string
  quesType: string
  correctType: string
  require: {
    referenceAnswers: null
    /** A code of GradeEnum. */
    grade: string | null
    enableComment: boolean
  }
}

/** Sheets of one question, which are graded the first way. */
export interface QuestionSheets {
  zcQuestionId: string
  zcList: UploadWorkItem[]
  questionType: string
  /** Empty: a new batch. Null: none is known. */
  batchId: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/v2/submit/batch': { again: 'adds'; body: WordBatch }
    /** Code 2027: these sheets have already been submitted. */
    'POST /user/zc/submit/zcSubmit': { again: 'adds'; body: QuestionSheets }
    'GET /user/zc/record/latestBatch/:questionId': { reply: string | null }
  }
}

export const submitWordBatch = (batch: WordBatch) =>
  apiClient.post('/user/zc/v2/submit/batch', batch, { ifLost: 'grading' })

export const submitQuestionSheets = (sheets: QuestionSheets) =>
  apiClient.post('/user/zc/submit/zcSubmit', sheets, { ifLost: 'grading' })

/** The id of the question's latest batch; empty when it has none. */
export async function getLatestBatch(questionId: string): Promise<string> {
  const id = await apiClient.get('/user/zc/record/latestBatch/:questionId', { questionId })
  // Without a batch the reply has no data, which arrives as an empty object.
  return typeof id === 'string' ? id : ''
}
