import { apiClient } from '@/api/apiClient'

export interface AverageShift {
  homeworkId: string
  /** The average before, rounded down. */
  sourceScore: number
  targetScore: number
}

declare module '@/api/calls' {
  interface Calls {
    /** Marks graded essays as reviewed. */
    'POST /user/homework/manage/batchCheck': { again: 'same'; body: { answerIds: string[] } }
    /** Code 2002: only the owner of the class and the creator of the homework may do it. */
    'POST /user/zw/info/reCorrectZw/:answerId': { again: 'adds' }
    'POST /user/zw/info/reCorrectZwAll': { again: 'adds'; body: { answerIds: string[] } }
    'POST /user/homework/zw/score/batch/avg': { again: 'adds'; body: AverageShift }
    /** Gives each essay the score back that it got when it was graded. */
    'GET /user/homework/zw/score/batch/aiScore': {
      again: 'same'
      query: { homeworkId: string }
      reply: void
    }
  }
}

export const markAsReviewed = (answerIds: string[]) =>
  apiClient.post('/user/homework/manage/batchCheck', { answerIds }, { ifLost: 'reload' })

export const regradeHomeworkEssay = (answerId: string) =>
  apiClient.post('/user/zw/info/reCorrectZw/:answerId', { answerId }, undefined, {
    ifLost: 'grading',
  })

export const regradeHomeworkEssays = (answerIds: string[]) =>
  apiClient.post('/user/zw/info/reCorrectZwAll', { answerIds }, { ifLost: 'grading' })

export const shiftAverage = (shift: AverageShift) =>
  apiClient.post('/user/homework/zw/score/batch/avg', shift, { ifLost: 'scores' })

export const restoreAiScores = (homeworkId: string) =>
  apiClient.get('/user/homework/zw/score/batch/aiScore', {
    params: { homeworkId },
    ifLost: 'reload',
  })
