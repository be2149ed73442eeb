/*
 * Reads how a graded work turned out, sends a teacher's changes to its score, feedback and
 * excellent mark, and builds the addresses of its exports. The module declaration ties each path
 * to its body and reply, and the functions pass the same paths to `apiClient`. Most calls go by
 * the work's `answerId`; the class comparison and the list of excellent works start from the
 * homework. No state is kept here, so a saved change shows only in what is read afterwards.
 */
import { anySuccess } from '@/api/anySuccess'
import { apiClient } from '@/api/apiClient'
import type { CommonWorkRecord } from './commonWorks'
import type { OverallFeedback, Picture, SmartAnswerRecord } from './smartWorks'

/** How the service has judged one question. */
export interface QuestionVerdict {
  unitId?: string | null
  /** Counted from 0. */
  questionIndex?: number | null
  displayQuestionNo?: string | null
  questionText?: string | null
  questionType?: string | null
  /** See `verdictLook`. */
  verdict?: string | null
  /**
   * Either score may come as text. Convert before adding: "10" + 5 gives "105".
   */
  score?: number | string | null
  maxScore?: number | string | null
  /** As the service has read it. */
  studentAnswer?: unknown
  errorType?: string | null
  answerImages?: Picture[] | null
}

/**
 * Merges into the `Calls` of the other API modules. A path renamed here must be renamed in its
 * function below as well.
 */
declare module '@/api/calls' {
  interface Calls {
    /** Some replies wrap the record. */
    'GET /user/smartGrading/record/detail/:answerId': {
      reply: SmartAnswerRecord & { data?: SmartAnswerRecord | null }
    }
    'GET /user/smartGrading/aggregation/answer/:answerId': {
      reply: { answerId?: string; questions?: QuestionVerdict[] | null }
    }
    /** How the pupil did compared with the class. */
    'GET /user/smartGrading/aggregation/homework/:homeworkId/student/:studentId': {
      reply: { studentName?: string | null }
    }
    'PUT /user/smartGrading/record/updateScore/:answerId': {
      again: 'same'
      body: { score: number | string }
    }
    'PUT /user/smartGrading/record/updateOverallFeedback/:answerId': {
      again: 'same'
      body: { overallFeedback: OverallFeedback }
    }
    /* True: done. So does a reply without data. */
    'PUT /user/smartGrading/homework/setExcellent/:answerId': { again: 'same'; reply: unknown }
    'PUT /user/smartGrading/homework/removeExcellent/:answerId': {
      again: 'same'
      body: object
      reply: unknown
    }
    'GET /user/smartGrading/homework/excellent/:homeworkId': { reply: CommonWorkRecord[] | null }
    'POST /user/wrong/question/import/answer/:answerId': { again: 'refused' }
    'GET /user/smartGrading/export/word/:answerId': { reply: Blob }
    'GET /user/smartGrading/export/pdf/:answerId': { reply: Blob }
  }
}

export async function getSmartResult(answerId: string): Promise<SmartAnswerRecord> {
  const path = '/user/smartGrading/record/detail/:answerId'
  const reply = await anySuccess(apiClient.get(path, { answerId }))
  // A bare record has no `data`, so { data: { id: "7" } } and { id: "7" } both give { id: "7" }.
  // When `data` is null, the whole reply is returned.
  return reply?.data ?? reply
}

export async function getQuestionVerdicts(answerId: string): Promise<QuestionVerdict[]> {
  const path = '/user/smartGrading/aggregation/answer/:answerId'
  const { questions } = await anySuccess(apiClient.get(path, { answerId }))
  // Null or a missing list becomes an empty one, so callers can loop without a check.
  return Array.isArray(questions) ? questions : []
}

export const getClassComparison = (homeworkId: string, studentId: string) =>
  anySuccess(
    apiClient.get('/user/smartGrading/aggregation/homework/:homeworkId/student/:studentId', {
      homeworkId,
      studentId,
    }),
  )

/** The service decides about a score that is no number. */
export const saveSmartScore = (answerId: string, score: number | string) =>
  apiClient.put('/user/smartGrading/record/updateScore/:answerId', { answerId }, { score })

/**
 * Takes the record itself, whereas a result usually carries its feedback as JSON text: parse that
 * before passing it on.
 */
export const saveOverallFeedback = (answerId: string, overallFeedback: OverallFeedback) =>
  apiClient.put(
    '/user/smartGrading/record/updateOverallFeedback/:answerId',
    { answerId },
    { overallFeedback },
  )

/** Resolves to whether the service has done it. */
export async function setExcellent(answerId: string, isExcellent: boolean): Promise<boolean> {
  const path = '/user/smartGrading/homework'
  // Marking has no body, but removing declares one, hence the empty object.
  const reply = isExcellent
    ? await apiClient.put(`${path}/setExcellent/:answerId`, { answerId })
    : await apiClient.put(`${path}/removeExcellent/:answerId`, { answerId }, {})
  // Judged by truthiness: false, null, undefined, 0 and empty text all resolve to false. A
  // rejected request still rejects.
  return Boolean(reply)
}

export async function getExcellentWorks(homeworkId: string): Promise<CommonWorkRecord[]> {
  const path = '/user/smartGrading/homework/excellent/:homeworkId'
  const works = await apiClient.get(path, { homeworkId })
  // Only a reply that is not a list turns into an empty one; a rejected request reaches the
  // caller.
  return Array.isArray(works) ? works : []
}

/** Adds what the pupil got wrong to the wrong questions of the class. */
export const importWrongQuestions = (answerId: string) =>
  apiClient.post('/user/wrong/question/import/answer/:answerId', { answerId }, undefined, {
    ifLost: 'reload',
  })

/**
 * The format becomes part of the path: "pdf" gives /user/smartGrading/export/pdf/:answerId. A
 * further format needs its own entry in `Calls`.
 */
export const smartReportUrl = (answerId: string, format: 'word' | 'pdf') =>
  apiClient.fileUrl(`/user/smartGrading/export/${format}/:answerId`, { answerId })
