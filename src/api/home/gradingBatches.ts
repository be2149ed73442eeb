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

/** The service may send others too. */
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

/** What the pages of a batch are compared with. */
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

const progressPaths: Record<BatchKind, string> = {
  essay: '/user/record/info/batch',
  smart: '/user/smartGrading/record/batch/progress',
  word: '/user/zc/v2/record/batchProgress',
}

const deletionPaths: Record<BatchKind, string> = {
  essay: '/user/record/info/batch',
  smart: '/user/smartGrading/record/batch',
  word: '/user/zc/v2/record/deleteBatch',
}

/** Code 1002: the batch has been deleted. */
export const getBatchProgress = (batch: GradingBatch) =>
  apiClient.get<GradingProgress>(`${progressPaths[batchKind(batch)]}/${batch.id}`)

export const deleteBatch = (batch: GradingBatch) =>
  apiClient.delete(`${deletionPaths[batchKind(batch)]}/${batch.id}`)

export const getWordWorks = (batchId: string) =>
  apiClient.post<ZcBatchRecord[]>(`/user/zc/record/listByBatchId/${batchId}`)

/** The same works, for choosing which are graded again. */
export const getWordWorksToRegrade = (batchId: string) =>
  apiClient.get<ZcBatchRecord[]>(`/user/zc/record/listByBatchIdV2/${batchId}`)

/** Some replies are the bare list of works. */
export const getSmartWorks = (batchId: string) =>
  apiClient.get<
    | SmartAnswerRecord[]
    | { answerList?: SmartAnswerRecord[] | null; questionVO?: ReferenceAnswer | null }
  >(`/user/smartGrading/record/listByBatchId/${batchId}`)

/** Every essay that the teacher ever handed in, the latest first. */
export const getEssayPage = (request: PageRequest) =>
  apiClient.post<PageResult<EssayRecord>>('/user/record/info/page', request)

export const getWordWorkPage = (request: PageRequest) =>
  apiClient.post<PageResult<ZcBatchRecord>>('/user/zc/v2/record/page', request)

export const getEssayStatus = (id: string) =>
  apiClient.get<{ status: EssayStatus; userScore?: number | null }>(
    `/user/record/info/scoreStatus/${id}`,
  )

export const getWordWorkStatus = (id: string) =>
  apiClient.post<EssayStatus>(`/user/zc/record/status/${id}`)

export const getSmartWorkStatus = (id: string) =>
  apiClient.get<AnswerStatusAndScore>(`/user/smartGrading/record/statusAndScore/${id}`)

export const renameEssay = (id: string, name: string) =>
  apiClient.post(`/user/record/info/updateName/${id}`, { name })

export const renameWordWork = (id: string, name: string) =>
  apiClient.post(`/user/zc/record/updateName/${id}`, { name })

export const deleteEssay = (id: string) => apiClient.delete(`/user/record/info/${id}`)

export const deleteWordWork = (id: string) => apiClient.delete(`/user/zc/v2/record/delete/${id}`)

/** Grading again uses up the day's gradings. */
export const regradeWordWork = (id: string) => apiClient.post(`/user/zc/submit/reCorrectZc/${id}`)

export const regradeWordWorks = (zcAnswerIds: string[]) =>
  apiClient.post('/user/zc/submit/reCorrectZcAll', { zcAnswerIds })
