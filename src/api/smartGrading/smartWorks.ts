import { apiClient } from '@/api/apiClient'
import type { AnswerImage } from '@/api/essays/essays'
import type { ReferenceAnswer } from './referenceAnswers'
import type { ScoreSetting } from './smartHomework'

/** The service may send other statuses too. */
export type SmartAnswerStatus =
  | 'Uploaded'
  | 'WaitingTemplate'
  | 'AI_Corrected'
  | 'Manual_Correcting'
  | 'Corrected'
  | 'Checked'
  | 'Commented'
  | 'CorrectFailed'
  | 'UnSubmit'
  | 'Submitted'
  | 'Detected'

/** One pupil's pages, graded by AI. */
export interface SmartAnswerRecord {
  id: string
  /** The same as `id` in a batch. */
  answerId?: string
  batchId?: string
  name: string
  status: SmartAnswerStatus
  createTime: string
  /** The teacher who may change the result. */
  userId?: string
  studentId?: string | null
  homeworkId?: string | null
  isExcellent?: Flag
  /** The reference answer that a free work was graded against. */
  smartGradingQuestionId?: string | null
  /** What the pages were graded against. */
  questionVO?: ReferenceAnswer | null
  answer?: {
    name?: string
    batchId?: string | null
    questionVO?: ReferenceAnswer | null
    studentId?: string | null
    homeworkId?: string | null
    /** Read them with `smartPages`: their addresses are in several places. */
    userImgAnswerList?: Array<
      Partial<AnswerImage> & { ImgUrl?: string; imgRotateUrl?: string }
    > | null
    files?: Picture[] | null
    /** "NO_SCORE": right and wrong only. */
    scoreSetting?: string
    subject?: string
    score?: number | string
    /** See `ScoreStamp`. */
    scoreMode?: string | null
  } | null
  correctResult?: {
    score?: number | string
    scoreMode?: string | null
    scoring_summary?: { score?: number | string; max_score?: number } | null
    failure_reason?: FailureReason | null
    /** The pages with the service's marks. */
    userImgAnswerList?: Picture[] | null
    files?: Picture[] | null
    /** Usually the JSON text of an `OverallFeedback`. */
    overall_feedback?: string | OverallFeedback | null
    remark?: string | null
    isExcellent?: Flag
    name?: string | null
    studentId?: string | null
    homeworkId?: string | null
  } | null
}

/** Read it with `readFlag`. */
export type Flag = boolean | number | string | null

/** A picture's address, or a record with it: read lists of them with `addressesOf`. */
export type Picture = string | Partial<AnswerImage>

export interface OverallFeedback {
  content: string
  weaknesses: Array<{ title: string; description: string }>
  suggestion: string
}

export interface FailureReason {
  teacher_message?: string
}

export interface AnswerStatusAndScore {
  status: SmartAnswerStatus
  userScore?: number | string | null
  failureReason?: FailureReason | null
}

export interface SmartRegrading {
  batchId: string
  /** The reference answer; empty for none. */
  questionId: string
  answerIds: string[]
  scoreSetting: ScoreSetting
}

/** Some replies are the bare list of works, or wrap it once more. */
type SmartWorks =
  | SmartAnswerRecord[]
  | {
      answerList?: SmartAnswerRecord[] | { data?: SmartAnswerRecord[] | null } | null
      questionVO?: ReferenceAnswer | null
    }

declare module '@/api/calls' {
  interface Calls {
    'GET /user/smartGrading/record/listByBatchId/:id': { reply: SmartWorks }
    'GET /user/smartGrading/record/statusAndScore/:id': { reply: AnswerStatusAndScore }
    'POST /user/smartGrading/submit/reCorrectByQuestion': { again: 'adds'; body: SmartRegrading }
  }
}

/** The works of a batch, with the reference answer that they were graded against. */
export async function getSmartWorks(batchId: string) {
  const reply = await apiClient.get('/user/smartGrading/record/listByBatchId/:id', { id: batchId })
  if (Array.isArray(reply)) return { works: reply }
  const { answerList, questionVO } = reply
  const works = Array.isArray(answerList) ? answerList : (answerList?.data ?? [])
  return { works, answer: questionVO }
}

export const getSmartWorkStatus = (id: string) =>
  apiClient.get('/user/smartGrading/record/statusAndScore/:id', { id })

/** Grades works of a batch against another reference answer, or against none. */
export const regradeAgainst = (regrading: SmartRegrading) =>
  apiClient.post('/user/smartGrading/submit/reCorrectByQuestion', regrading, { ifLost: 'grading' })
