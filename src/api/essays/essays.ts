import { apiClient } from '@/api/apiClient'
import { appEvents } from '@/platform/appEvents'
import type { PageRequest, PageResult } from '@/api/paging'
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import type { EssayLanguage } from '@/api/questions/questions'
import { recordsOf, requireList } from '@/utils/lists/listReplies'
import type { CorrectResult } from './essayResult'

/** A picture of one page. */
export interface AnswerImage {
  imgUrl: string
  /** A thumbnail; in replies only. */
  resizeUrl?: string
}

/** An essay that is being prepared for grading. */
export interface UploadWorkItem {
  /** From `generateLocalId`. The service uses it to detect a repeated submission. */
  _id: string
  /** The teacher's remark, usually the pupil's name. */
  name: string
  userImgAnswerList: AnswerImage[]
}

export interface EssayBatch {
  zwType: EssayLanguage
  zwList: UploadWorkItem[]
  /** Empty: no question, only a grade and a full score. */
  questionId: string
  grade: string | null
  /** The full score. Null: the essays get no score. */
  score: number | null
}

/** "Uploaded" is still being graded; "Checked" was graded and reviewed by the teacher. */
export type EssayStatus = 'Uploaded' | 'Corrected' | 'Checked' | 'CorrectFailed'

/** The submitted essay. */
export interface EssayAnswer {
  zwType: EssayLanguage
  name?: string
  /** In the lists of a batch; a single record has the score in `correctResult`. */
  userScore?: number | null
  /** The submitted pages. */
  userImgAnswerList: AnswerImage[]
  /** The grading options in force. */
  require?: { correctConfig?: CorrectConfig | null } | null
}

export interface EssayRecord {
  id: string
  batchId: string
  /** The teacher who submitted it. */
  userId: string
  name: string
  status: EssayStatus
  /** Local time: 2026-03-05 08:00:00. */
  createTime: string
  /** Chosen as a model essay for the class. */
  isModel?: boolean
  /** What it was graded against; in a batch, the batch names it. */
  questionId?: string
  grade?: string | null
  score?: number | null
  answer: EssayAnswer
  /** In a single record, once it is graded. */
  correctResult?: CorrectResult
}

export type GradedEssay = EssayRecord & { correctResult: CorrectResult }

/** A record as the service sends it: whatever the essay lacks is null or left out. */
type EssayReply = Omit<EssayRecord, 'answer' | 'correctResult'> & {
  answer?: Partial<EssayAnswer> | null
  correctResult?: Partial<CorrectResult> | null
}

export interface EssaySearch extends PageRequest {
  /** Searched for in the remarks. */
  name?: string
}

export interface RegradeRequest {
  /** Left out when a single essay is graded again. */
  batchId?: string
  answerIds: string[]
  questionId: string
  grade: string | null
  /** Text when it comes from a page's address. */
  score: number | string | null
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** An essay has another remark, maybe on a page above its batch. */
    essayRenamed: { answerId: string; name: string }
  }
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/record/info/today/submit': { reply: { remainNum?: number | null } }
    /** Code 2027: these essays have already been submitted. */
    'POST /user/zw/info/batch/submit': { again: 'adds'; body: EssayBatch }
    'GET /user/record/info/page/:batchId': { reply: EssayRecord[] }
    'GET /user/record/info/result/v2/:id': { reply: EssayReply }
    'GET /user/record/info/result/:id': { reply: EssayReply }
    'POST /user/zw/info/reCorrectByQuestion': { again: 'adds'; body: RegradeRequest }
    'POST /user/record/info/page': {
      again: 'reads'
      body: EssaySearch
      reply: PageResult<EssayRecord>
    }
    'GET /user/record/info/scoreStatus/:id': {
      reply: { status: EssayStatus; userScore?: number | null }
    }
    'POST /user/record/info/updateName/:id': { again: 'same'; body: { name: string } }
    'DELETE /user/record/info/:id': { again: 'same' }
  }
}

/** How many essays and other works the teacher can still have graded today. */
export const getRemainingGradings = () => apiClient.get('/user/record/info/today/submit')

export const submitEssays = (batch: EssayBatch) =>
  apiClient.post('/user/zw/info/batch/submit', batch, { ifLost: 'grading' })

export async function getBatchEssays(batchId: string): Promise<EssayRecord[]> {
  const essays = await apiClient.get('/user/record/info/page/:batchId', { batchId })
  return requireList(essays).map(withAnswer)
}

export const getEssay = async (id: string) =>
  completeEssay(id, await apiClient.get('/user/record/info/result/v2/:id', { id }))

/** The same record, for pages that need only its polished versions. */
export const getPolishedEssay = async (id: string) =>
  completeEssay(id, await apiClient.get('/user/record/info/result/:id', { id }))

/* These fill in what the essays' pages rely on. */

const completeAnswer = (answer?: Partial<EssayAnswer> | null, zwType?: EssayLanguage) => ({
  ...answer,
  zwType: zwType ?? answer?.zwType ?? 'Chinese',
  userImgAnswerList: answer?.userImgAnswerList ?? [],
})

const withAnswer = (essay: EssayRecord) => ({ ...essay, answer: completeAnswer(essay.answer) })

function completeEssay(id: string, reply: EssayReply | null): EssayRecord {
  if (!reply || !Object.keys(reply).length) throw new Error('The reply has no essay')
  const { answer, correctResult: result } = reply
  const zwType = result?.zwType ?? answer?.zwType ?? 'Chinese'
  return {
    ...reply,
    id,
    answer: completeAnswer(answer, zwType),
    correctResult: result
      ? {
          ...result,
          zwType,
          require: { ...result.require, style: result.require?.style ?? '' },
          userImgAnswerList: result.userImgAnswerList ?? [],
          overallComment: result.overallComment ?? '',
          userScore: result.userScore ?? null,
          score: result.score ?? null,
        }
      : undefined,
  }
}

export const regradeEssays = (request: RegradeRequest) =>
  apiClient.post('/user/zw/info/reCorrectByQuestion', request, { ifLost: 'grading' })

/** Every essay that the teacher has submitted, the latest first. */
export async function getEssayPage(request: EssaySearch): Promise<PageResult<EssayRecord>> {
  const page = await apiClient.post('/user/record/info/page', request)
  return { ...page, records: recordsOf(page).map(withAnswer) }
}

export const getEssayStatus = (id: string) =>
  apiClient.get('/user/record/info/scoreStatus/:id', { id })

export async function renameEssay(id: string, name: string) {
  await apiClient.post('/user/record/info/updateName/:id', { id }, { name }, { ifLost: 'reload' })
  appEvents.emit('essayRenamed', { answerId: id, name })
}

export const deleteEssay = (id: string) => apiClient.delete('/user/record/info/:id', { id })
