import { apiClient } from '@/api/apiClient'
import type { AnswerImage, EssayRecord, EssayStatus } from '@/api/essays/essays'
import type { PageRequest, PageResult } from '@/api/paging'
import type { GradingBatch, GradingProgress } from '@/api/homework/tasks'

/** The works of the batches on the home tab: see `GradingBatch`. */

export type BatchKind = 'essay' | 'smart' | 'word'

export function batchKind({ correctType }: Pick<GradingBatch, 'correctType'>): BatchKind {
  if (!correctType || correctType === 'Zw') return 'essay'
  return correctType === 'SmartHomework' ? 'smart' : 'word'
}

/** One pupil's sheet of a word exercise. */
export interface ZcBatchRecord {
  id: string
  batchId: string
  name: string
  status: EssayStatus
  createTime: string
  /** The type of word exercise. */
  quesType?: string
  answer: { userImgAnswerList: AnswerImage[] }
}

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
  answer?: {
    name?: string
    /** Some pages have their address under `ImgUrl`. */
    userImgAnswerList?: Array<Partial<AnswerImage> & { ImgUrl?: string }> | null
    /** "NO_SCORE": right and wrong only. */
    scoreSetting?: string
    subject?: string
    score?: number | string
  } | null
  correctResult?: {
    scoring_summary?: { score?: number | string; max_score?: number } | null
    failure_reason?: FailureReason | null
  } | null
}

export interface FailureReason {
  teacher_message?: string
}

/** The answer key that a batch is graded against. */
export interface ReferenceAnswer {
  id?: string
  name?: string
  subject?: string
}

export interface AnswerStatusAndScore {
  status: SmartAnswerStatus
  userScore?: number | string | null
  failureReason?: FailureReason | null
}

/** Some replies are the bare list of works. */
type SmartWorks =
  | SmartAnswerRecord[]
  | { answerList?: SmartAnswerRecord[] | null; questionVO?: ReferenceAnswer | null }

declare module '@/api/calls' {
  interface Calls {
    'GET /user/record/info/batch/:id': { reply: GradingProgress }
    'DELETE /user/record/info/batch/:id': { reply: void }
    'POST /user/record/info/page': { body: PageRequest; reply: PageResult<EssayRecord> }
    'GET /user/record/info/scoreStatus/:id': {
      reply: { status: EssayStatus; userScore?: number | null }
    }
    'POST /user/record/info/updateName/:id': { body: { name: string } }
    'DELETE /user/record/info/:id': { reply: void }

    'GET /user/smartGrading/record/batch/progress/:id': { reply: GradingProgress }
    'DELETE /user/smartGrading/record/batch/:id': { reply: void }
    'GET /user/smartGrading/record/listByBatchId/:id': { reply: SmartWorks }
    'GET /user/smartGrading/record/statusAndScore/:id': { reply: AnswerStatusAndScore }

    'GET /user/zc/v2/record/batchProgress/:id': { reply: GradingProgress }
    'DELETE /user/zc/v2/record/deleteBatch/:id': { reply: void }
    'POST /user/zc/record/listByBatchId/:id': { reply: ZcBatchRecord[] }
    'GET /user/zc/record/listByBatchIdV2/:id': { reply: ZcBatchRecord[] }
    'POST /user/zc/v2/record/page': { body: PageRequest; reply: PageResult<ZcBatchRecord> }
    'POST /user/zc/record/status/:id': { reply: EssayStatus }
    'POST /user/zc/record/updateName/:id': { body: { name: string } }
    'DELETE /user/zc/v2/record/delete/:id': { reply: void }
    'POST /user/zc/submit/reCorrectZc/:id': { reply: void }
    'POST /user/zc/submit/reCorrectZcAll': { body: { zcAnswerIds: string[] } }
  }
}

const progressPaths = {
  essay: '/user/record/info/batch/:id',
  smart: '/user/smartGrading/record/batch/progress/:id',
  word: '/user/zc/v2/record/batchProgress/:id',
} as const

const deletionPaths = {
  essay: '/user/record/info/batch/:id',
  smart: '/user/smartGrading/record/batch/:id',
  word: '/user/zc/v2/record/deleteBatch/:id',
} as const

/** Code 1002: the batch has been deleted. */
export const getBatchProgress = (batch: GradingBatch) =>
  apiClient.get(progressPaths[batchKind(batch)], { id: batch.id })

export const deleteBatch = (batch: GradingBatch) =>
  apiClient.delete(deletionPaths[batchKind(batch)], { id: batch.id })

export const getWordWorks = (batchId: string) =>
  apiClient.post('/user/zc/record/listByBatchId/:id', { id: batchId })

/** The same works, for choosing which are graded again. */
export const getWordWorksToRegrade = (batchId: string) =>
  apiClient.get('/user/zc/record/listByBatchIdV2/:id', { id: batchId })

export const getSmartWorks = (batchId: string) =>
  apiClient.get('/user/smartGrading/record/listByBatchId/:id', { id: batchId })

/** Every essay that the teacher has submitted, the latest first. */
export const getEssayPage = (request: PageRequest) =>
  apiClient.post('/user/record/info/page', request)

export const getWordWorkPage = (request: PageRequest) =>
  apiClient.post('/user/zc/v2/record/page', request)

export const getEssayStatus = (id: string) =>
  apiClient.get('/user/record/info/scoreStatus/:id', { id })

export const getWordWorkStatus = (id: string) =>
  apiClient.post('/user/zc/record/status/:id', { id })

export const getSmartWorkStatus = (id: string) =>
  apiClient.get('/user/smartGrading/record/statusAndScore/:id', { id })

export const renameEssay = (id: string, name: string) =>
  apiClient.post('/user/record/info/updateName/:id', { id }, { name })

export const renameWordWork = (id: string, name: string) =>
  apiClient.post('/user/zc/record/updateName/:id', { id }, { name })

export const deleteEssay = (id: string) => apiClient.delete('/user/record/info/:id', { id })

export const deleteWordWork = (id: string) =>
  apiClient.delete('/user/zc/v2/record/delete/:id', { id })

/** Regrading counts against the daily quota. */
export const regradeWordWork = (id: string) =>
  apiClient.post('/user/zc/submit/reCorrectZc/:id', { id })

export const regradeWordWorks = (zcAnswerIds: string[]) =>
  apiClient.post('/user/zc/submit/reCorrectZcAll', { zcAnswerIds })
