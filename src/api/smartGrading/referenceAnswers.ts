import { anySuccess } from '@/api/anySuccess'
import { apiClient } from '@/api/apiClient'
import type { AnswerImage } from '@/api/essays/essays'
import type { PageRequest, PageResult } from '@/api/paging'

/** A file that belongs to a homework, a reference answer or a comment. */
export interface AttachFile {
  url: string
  name?: string
  type: 'IMAGE' | 'AUDIO' | 'VIDEO' | 'ELECTRONIC_FILE'
  size?: number
  /** Whole seconds; audio only. */
  duration?: number
  /** The speed at which audio plays; 1 when absent. */
  rate?: number
  width?: number
  height?: number
  canvasH?: number
  canvasW?: number
}

/** How the pages of a reference answer relate to those of the homework. */
export const AnswerForm = {
  /** The answers are written on the homework's pages. */
  merged: 0,
  separate: 1,
} as const

export type AnswerForm = (typeof AnswerForm)[keyof typeof AnswerForm]

export interface AnswerSource {
  /** Merged: the pages with their answers, and the empty ones. */
  mergeFiles?: AnswerImage[] | null
  attachFiles?: AttachFile[] | null
  /** Separate. */
  homeworkFiles?: AnswerImage[] | null
  answerFiles?: AnswerImage[] | null
}

/** A teacher's model of one homework sheet, which the pupils' pages are graded against. */
export interface ReferenceAnswer {
  /** Empty on a new record. */
  id?: string
  userId?: string
  type?: AnswerForm
  name?: string
  subject?: string
  /** In replies only, and seldom. */
  description?: string | null
  score?: number
  sort?: number
  /** See `SmartHomeworkSettings` for the numbers of the times. */
  settings?: {
    publishAfterAICorrect?: boolean
    answerDisplayTime?: number
    showScoreAndScoreRate?: boolean
    viewAnswerTime?: number
    [name: string]: unknown
  } | null
  /** A record, or its JSON text. */
  contentJson?: { source?: AnswerSource | null; preprocess?: unknown } | string | null
  /** "Analysis" while the service reads it, "Fail" when it could not. */
  analysisStatus?: string | null
  /** Why the analysis failed. */
  remark?: string | null
  createTime?: string
  updateTime?: string
}

/** Some replies wrap the record. */
type WrappedAnswer = Partial<Record<'data' | 'questionVO' | 'question', ReferenceAnswer | null>>

type AnswerPage = PageResult<ReferenceAnswer>

declare module '@/api/calls' {
  interface Calls {
    'POST /user/smartGrading/question/create': {
      again: 'adds'
      body: ReferenceAnswer
      reply: unknown
    }
    'POST /user/smartGrading/question/updateAndAnalysis/:id': {
      again: 'same'
      body: ReferenceAnswer
      reply: unknown
    }
    'GET /user/smartGrading/question/get/:id': { reply: ReferenceAnswer & WrappedAnswer }
    'POST /user/smartGrading/question/page': {
      again: 'reads'
      body: PageRequest & { name: string }
      reply: AnswerPage & { data?: AnswerPage | null }
    }
  }
}

export const createReferenceAnswer = (answer: ReferenceAnswer) =>
  anySuccess(apiClient.post('/user/smartGrading/question/create', answer, { ifLost: 'answer' }), {})

/** The service reads it anew. */
export const updateReferenceAnswer = (id: string, answer: ReferenceAnswer) =>
  anySuccess(
    apiClient.post('/user/smartGrading/question/updateAndAnalysis/:id', { id }, answer, {
      ifLost: 'reload',
    }),
    {},
  )

export async function getReferenceAnswer(id: string): Promise<ReferenceAnswer> {
  const path = '/user/smartGrading/question/get/:id'
  const reply = await anySuccess(apiClient.get(path, { id }))
  const answer = reply?.data ?? reply?.questionVO ?? reply?.question ?? reply
  if (!answer || !Object.keys(answer).length) throw new Error('The reply has no reference answer')
  return { ...answer, id: String(answer.id || id) }
}

export async function getReferenceAnswers(search: PageRequest & { name: string }) {
  const reply = await apiClient.post('/user/smartGrading/question/page', search)
  return reply?.data ?? reply
}
