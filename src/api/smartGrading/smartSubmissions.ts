import { apiClient } from '@/api/apiClient'
import type { AnswerImage } from '@/api/essays/essays'
import type { Doubt } from '@/api/sendOnce'
import { requireList } from '@/utils/lists/listReplies'
import type { CommonWorkRecord } from './commonWorks'
import type { ScoreSetting } from './smartHomework'
import type { SmartAnswerRecord } from './smartWorks'

/** Which pupils a request lists. Not the numbers of essay and word homework. */
export const SubmitStatus = { all: 0, submitted: 1, notSubmitted: 2 } as const

export type SubmitStatus = (typeof SubmitStatus)[keyof typeof SubmitStatus]

export interface SmartSubmitInfoQuery {
  /** Searched for in names and numbers. */
  studentName: string | null
  status: SubmitStatus
  /** 0: the roster's order. 1: by number. 2: by name. */
  sortType?: number
  type?: number
  /** Homework that the teacher reads. 1: waits for a comment. 2: has one. */
  commentStatus?: number
}

/** A pupil of a homework's class, with what was handed in. */
export interface SmartPupilRecord extends Partial<Omit<SmartAnswerRecord, 'status'>> {
  studentId: string
  studentName?: string | null
  studentNo?: string | null
  status: SmartAnswerRecord['status']
  /** True, 1, "1" or "true". */
  isExcellent?: boolean | number | string | null
}

export interface SmartHomeworkSubmitInfo<Pupil = SmartPupilRecord> {
  /** Those who were asked for, even when they have not handed in. */
  submittedList?: Pupil[] | null
  /** Some replies have the missing pupils in one of these instead. */
  notSubmittedList?: Pupil[] | null
  unsubmittedList?: Pupil[] | null
  /* The counts are those of the whole class. */
  submittedCount?: number
  notSubmittedCount?: number
  submitRate?: string
}

export interface NewSmartWork {
  homeworkId: string
  studentId: string
  remark?: string
  content?: string
  userImgAnswerList: AnswerImage[]
}

/** A stack of works that belongs to no homework. */
export interface FreeSmartBatch {
  list: Array<{ name: string; userImgAnswerList: AnswerImage[] }>
  scoreSetting: ScoreSetting
  /** The reference answer. Without one, the pages are graded directly. */
  questionId?: string
}

/** Some replies are the bare list. */
type SubmitInfoReply<Pupil> = SmartHomeworkSubmitInfo<Pupil> | Pupil[]

interface Reminded {
  remindCount?: number | null
  unfollowCount?: number | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/smartGrading/homework/submitInfo/:homeworkId': {
      again: 'reads'
      body: SmartSubmitInfoQuery
      reply: SubmitInfoReply<SmartPupilRecord | CommonWorkRecord>
    }
    'POST /user/smartGrading/submit/smart': { again: 'adds'; body: NewSmartWork }
    'POST /user/smartGrading/submit/batch': { again: 'adds'; body: FreeSmartBatch }
    'POST /user/smartGrading/submit/reUpload/:answerId': {
      again: 'adds'
      body: { userImgAnswerList: AnswerImage[] }
    }
    'DELETE /user/smartGrading/record/:answerId': { again: 'same' }
    'POST /user/smartGrading/submit/reCorrectAll': { again: 'adds'; body: { answerIds: string[] } }
    'POST /user/smartGrading/record/batchCheck': { again: 'same'; body: { answerIds: string[] } }
    'POST /user/smartGrading/record/batchCancelCheck': {
      again: 'same'
      body: { answerIds: string[] }
    }
    'POST /user/smartGrading/homework/batchSetExcellent': {
      again: 'same'
      body: { answerIds: string[] }
    }
    'POST /user/smartGrading/homework/remind/:homeworkId': {
      again: 'adds'
      reply: Reminded | { data: Reminded }
    }
    'GET /user/smartGrading/aggregation/hasCorrected/:homeworkId': { reply: boolean }
    'POST /user/smartGrading/export/homework/:homeworkId/excel/base64': {
      again: 'reads'
      reply: string
    }
  }
}

/** Homework that the teacher reads herself lists `CommonWorkRecord`s. */
export async function getSmartSubmitInfo<Pupil = SmartPupilRecord>(
  homeworkId: string,
  query: SmartSubmitInfoQuery,
) {
  const path = '/user/smartGrading/homework/submitInfo/:homeworkId'
  const reply = (await apiClient.post(path, { homeworkId }, query)) as SubmitInfoReply<Pupil>
  const info: SmartHomeworkSubmitInfo<Pupil> = Array.isArray(reply)
    ? { submittedList: reply }
    : reply
  const missing = info.notSubmittedList ?? info.unsubmittedList
  const isForMissing = query.status === SubmitStatus.notSubmitted
  const listed = info.submittedList ?? (isForMissing ? missing : undefined)
  return {
    // With the counts, a missing list means that nobody is in it.
    pupils: requireList(info.submittedCount == null ? listed : (listed ?? [])),
    submittedCount: info.submittedCount ?? 0,
    notSubmittedCount: info.notSubmittedCount ?? 0,
    submitRate: info.submitRate ?? '',
  }
}

/** A second time, the pages join those handed in before. */
export const submitSmartWork = (work: NewSmartWork, ifLost: Doubt = 'work') =>
  apiClient.post('/user/smartGrading/submit/smart', work, { ifLost })

export const submitSmartBatch = (batch: FreeSmartBatch) =>
  apiClient.post('/user/smartGrading/submit/batch', batch, { ifLost: 'grading' })

/** Other pages for a work that could not be graded. */
export const replaceSmartPages = (answerId: string, userImgAnswerList: AnswerImage[]) =>
  apiClient.post(
    '/user/smartGrading/submit/reUpload/:answerId',
    { answerId },
    { userImgAnswerList },
    { ifLost: 'grading' },
  )

export const deleteSmartWork = (answerId: string) =>
  apiClient.delete('/user/smartGrading/record/:answerId', { answerId })

export const regradeSmartWorks = (answerIds: string[]) =>
  apiClient.post('/user/smartGrading/submit/reCorrectAll', { answerIds }, { ifLost: 'grading' })

export const reviewSmartWorks = (answerIds: string[]) =>
  apiClient.post('/user/smartGrading/record/batchCheck', { answerIds }, { ifLost: 'reload' })

export const cancelSmartReview = (answerIds: string[]) =>
  apiClient.post('/user/smartGrading/record/batchCancelCheck', { answerIds }, { ifLost: 'reload' })

export const markExcellent = (answerIds: string[]) =>
  apiClient.post(
    '/user/smartGrading/homework/batchSetExcellent',
    { answerIds },
    { ifLost: 'reload' },
  )

export const remindSmartHomework = (homeworkId: string) =>
  apiClient.post('/user/smartGrading/homework/remind/:homeworkId', { homeworkId }, undefined, {
    ifLost: 'reminder',
  })

export const hasGradedSmartWorks = (homeworkId: string) =>
  apiClient.get('/user/smartGrading/aggregation/hasCorrected/:homeworkId', { homeworkId })

/** A spreadsheet of each pupil's score and questions, as Base64 text. */
export const getSmartResultTable = (homeworkId: string) =>
  apiClient.post('/user/smartGrading/export/homework/:homeworkId/excel/base64', { homeworkId })
