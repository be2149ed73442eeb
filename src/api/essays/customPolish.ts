import { apiClient } from '@/api/apiClient'
import type { DiffItem } from './essayResult'
import type { EssayLanguage } from '@/api/questions/questions'

/** The versions of an essay that can be polished again. */
export type RePolishType = 'Base' | 'Polish' | 'Model'

/** The state of one essay's custom polishing, which follows the teacher's own requirement. */
export interface PolishEntry {
  /** The polished versions that the essay has. */
  availableTypes?: RePolishType[] | null
  /** The versions whose last adoption can still be undone. */
  revocableTypes?: RePolishType[] | null
  language?: EssayLanguage
  /** The default length of a revision. */
  defaultWordNum?: number | null
  defaultWordNumMax?: number | null
  /** The essay is older than 180 days: it can be exported, but not changed. */
  archived?: boolean
  lastUsed?: { require?: string | null } | null
  lastUsedTypes?: RePolishType[] | null
  taskId?: string | null
  /** A revision is still being generated. */
  generating?: boolean
  /** A finished revision has not been adopted yet. */
  hasPendingResult?: boolean
}

export type GenerationStatus = 'Waiting' | 'Running' | 'Success' | 'Failed'

/** One polishing request: a revision of each chosen version. */
export interface PolishTask {
  id: string
  /** "Waiting" and "Running" until every revision has ended; any other value, or none, afterwards. */
  status: GenerationStatus | ''
  records: PolishRecord[]
}

export interface PolishRecord {
  id: string
  taskId: string
  polishType: RePolishType
  generationStatus: GenerationStatus
  errorMsg?: string | null
  /** Adopted: it is the essay's official version now. */
  isCurrent?: boolean
  /** The official version has changed since; this one can't be adopted any more. */
  baseOutdated?: boolean
  /** One paragraph a line. A line break may be written out as "\n". */
  content?: string | null
  require?: { require?: string; previousRequire?: string } | null
  resultPayload?: PolishResult | null
}

export interface PolishResult {
  wordNum?: number | null
  /** False: the revision misses the length that the essay requires. */
  wordNumMatched?: boolean
  /** Compared with the pupil's text. */
  diffList?: DiffItem[] | null
  /** Compared with the version that it started from. */
  baseDiffList?: DiffItem[] | null
}

export interface PolishRequest {
  /** Idempotency key: requests with the same key create only one task. */
  requestKey: string
  polishTypes: RePolishType[]
  require: string
  /** The revisions to continue from; defaults to the official versions. */
  parentIds?: Partial<Record<RePolishType, string>>
}

/** A saved requirement, for reuse with other essays. */
export interface PolishPreset {
  id: string
  name: string
  require?: string | null
  polishTypes?: RePolishType[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/record/polish/custom/entry/:id': { again: 'reads'; reply: PolishEntry | null }
    'POST /user/record/polish/custom/latest/:id': {
      again: 'reads'
      reply: Partial<PolishTask> | null
    }
    'POST /user/record/polish/custom/create/:id': {
      again: 'refused'
      body: PolishRequest
      reply: PolishTask
    }
    'POST /user/record/polish/custom/updateContent/:recordId': {
      again: 'same'
      body: { content: string }
    }
    'POST /user/record/polish/custom/adopt/:recordId': { again: 'refused' }
    'POST /user/record/polish/custom/adoptRecords': {
      again: 'refused'
      body: { recordIds: string[] }
    }
    'POST /user/record/polish/custom/revoke/:id/:type': { again: 'refused' }
    'POST /user/record/polish/custom/retry/:taskId/:type': { again: 'refused' }
    'POST /user/record/polish/custom/preset/list/:id': {
      again: 'reads'
      reply: PolishPreset[] | null
    }
    'POST /user/record/polish/custom/preset/save/:id': {
      again: 'adds'
      body: Omit<PolishPreset, 'id'>
    }
    'POST /user/record/polish/custom/preset/delete/:id/:presetId': { again: 'same' }
  }
}

/* In these calls `id` is the essay's id. */

export const getPolishEntry = (id: string) =>
  apiClient.post('/user/record/polish/custom/entry/:id', { id })

export const getLatestPolishTask = (id: string) =>
  apiClient.post('/user/record/polish/custom/latest/:id', { id })

export const createPolishTask = (id: string, request: PolishRequest) =>
  apiClient.post('/user/record/polish/custom/create/:id', { id }, request, { ifLost: 'reload' })

export const savePolishRecord = (recordId: string, content: string) =>
  apiClient.post(
    '/user/record/polish/custom/updateContent/:recordId',
    { recordId },
    { content },
    { ifLost: 'reload' },
  )

export const adoptPolishRecord = (recordId: string) =>
  apiClient.post('/user/record/polish/custom/adopt/:recordId', { recordId }, undefined, {
    ifLost: 'reload',
  })

export const adoptPolishRecords = (recordIds: string[]) =>
  apiClient.post('/user/record/polish/custom/adoptRecords', { recordIds }, { ifLost: 'reload' })

/** Restores the version that an adoption replaced. */
export const revokePolish = (id: string, type: RePolishType) =>
  apiClient.post('/user/record/polish/custom/revoke/:id/:type', { id, type }, undefined, {
    ifLost: 'reload',
  })

export const retryPolish = (taskId: string, type: RePolishType) =>
  apiClient.post('/user/record/polish/custom/retry/:taskId/:type', { taskId, type }, undefined, {
    ifLost: 'reload',
  })

export const getPolishPresets = (id: string) =>
  apiClient.post('/user/record/polish/custom/preset/list/:id', { id })

export const savePolishPreset = (id: string, preset: Omit<PolishPreset, 'id'>) =>
  apiClient.post('/user/record/polish/custom/preset/save/:id', { id }, preset, { ifLost: 'preset' })

export const deletePolishPreset = (id: string, presetId: string) =>
  apiClient.post('/user/record/polish/custom/preset/delete/:id/:presetId', { id, presetId })
