/*
 * Fetches, renames, deletes and regrades pupils' word sheets through the API client, and types the
 * calls by merging them into the shared Calls interface. Replies that list works pass through
 * withPages, so callers can read the page list without a null check. The status, rename, delete
 * and regrade calls hand back what the client returns. Nothing is kept here between calls, so a
 * caller has to fetch again to see a change.
 */
import { apiClient } from '@/api/apiClient'
import type { AnswerImage, EssayStatus } from '@/api/essays/essays'
import type { PageRequest, PageResult } from '@/api/paging'
import { recordsOf, requireList } from '@/utils/lists/listReplies'

/** One pupil's sheet of a word exercise. */
export interface ZcBatchRecord {
  id: string
  batchId: string
  name?: string | null
  status: EssayStatus
  createTime: string
  /** The type of word exercise. */
  quesType?: string
  answer: { name?: string; userImgAnswerList: AnswerImage[] }
  /** Once it is graded. */
  correctResult?: { userScore?: number | null } | null
}

/**
 * A work as it arrives, before withPages has filled in the answer. A work whose answer is null
 * leaves it as { userImgAnswerList: [] }, while a name in the answer is kept.
 */
type WordWorkReply = Omit<ZcBatchRecord, 'answer'> & {
  answer?: Partial<ZcBatchRecord['answer']> | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/record/listByBatchId/:id': { again: 'reads'; reply: WordWorkReply[] }
    /** Those of the question's latest batch. */
    'POST /user/zc/record/latestRecord/:quesId': { again: 'reads'; reply: WordWorkReply[] }
    'GET /user/zc/record/listByBatchIdV2/:id': { reply: WordWorkReply[] }
    'POST /user/zc/v2/record/page': {
      again: 'reads'
      body: PageRequest
      reply: PageResult<WordWorkReply>
    }
    'POST /user/zc/record/status/:id': { again: 'reads'; reply: EssayStatus }
    'POST /user/zc/record/updateName/:id': { again: 'same'; body: { name: string } }
    'DELETE /user/zc/v2/record/delete/:id': { again: 'same' }
    'POST /user/zc/submit/reCorrectZc/:id': { again: 'adds' }
    'POST /user/zc/submit/reCorrectZcAll': { again: 'adds'; body: { zcAnswerIds: string[] } }
  }
}

export const getWordWorks = async (batchId: string) =>
  withPages(await apiClient.post('/user/zc/record/listByBatchId/:id', { id: batchId }))

export const getLatestWordWorks = async (quesId: string) =>
  withPages(await apiClient.post('/user/zc/record/latestRecord/:quesId', { quesId }))

/** The same works, for those who choose among them. */
export const getWordWorksV2 = async (batchId: string) =>
  withPages(await apiClient.get('/user/zc/record/listByBatchIdV2/:id', { id: batchId }))

/**
 * Only the records are replaced; the other fields of the page, which the caller needs for paging,
 * stay as they came.
 */
export async function getWordWorkPage(request: PageRequest): Promise<PageResult<ZcBatchRecord>> {
  const page = await apiClient.post('/user/zc/v2/record/page', request)
  return { ...page, records: withPages(recordsOf(page)) }
}

/** The service may leave out a work's answer or its pages. */
const withPages = (works: WordWorkReply[]): ZcBatchRecord[] =>
  requireList(works).map(({ answer, ...work }) => ({
    ...work,
    answer: { ...answer, userImgAnswerList: answer?.userImgAnswerList ?? [] },
  }))

export const getWordWorkStatus = (id: string) =>
  apiClient.post('/user/zc/record/status/:id', { id })

/**
 * The path has a parameter, so the body comes third and the options fourth. Where a path has none,
 * as in regradeWordWorks, the body is second and the options third.
 */
export const renameWordWork = (id: string, name: string) =>
  apiClient.post('/user/zc/record/updateName/:id', { id }, { name }, { ifLost: 'reload' })

export const deleteWordWork = (id: string) =>
  apiClient.delete('/user/zc/v2/record/delete/:id', { id })

/** Regrading counts against the daily quota. */
export const regradeWordWork = (id: string) =>
  apiClient.post('/user/zc/submit/reCorrectZc/:id', { id }, undefined, { ifLost: 'grading' })

export const regradeWordWorks = (zcAnswerIds: string[]) =>
  apiClient.post('/user/zc/submit/reCorrectZcAll', { zcAnswerIds }, { ifLost: 'grading' })
