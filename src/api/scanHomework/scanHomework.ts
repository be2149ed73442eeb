import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'

/** One thing that a hand-in can earn, or cost, points for. */
export interface ScanRuleItem {
  /** Unique within its rule; a registration names it. */
  itemCode?: string | null
  itemName?: string | null
  /** -100 to 100. */
  points?: number | string | null
  /** Counted from 1. */
  sort?: number | null
}

/** An evaluation rule: one of the teacher's templates, or a homework's own copy. */
export interface ScanRuleTemplate {
  ruleCode?: string | null
  ruleName?: string | null
  ruleItems?: ScanRuleItem[] | null
}

/** Homework whose hand-ins are registered by the pupils' QR codes. It isn't graded. */
export interface ScanHomework {
  id: string
  title?: string | null
  content?: string | null
  /** The class whose pupils are scanned. */
  classId?: string | null
  classIds?: string[] | null
  /** Several names are joined by a comma. */
  className?: string | null
  createTime?: string | null
  /** Null, or without items: hand-ins earn no points. */
  scoreRules?: ScanRuleTemplate | null
  /** Stands in for `scoreRules` in some records; either may be the bare list of items. */
  gradingRules?: ScanRuleTemplate | ScanRuleItem[] | null
  /** Pupils who are registered already. */
  submittedIds?: string[] | null
  totalCount?: number | null
  submittedCount?: number | null
  notSubmittedCount?: number | null
  totalNum?: number | null
  /** Ready to be shown: 85%. */
  submitRate?: string | null
}

export interface ScanHomeworkForm {
  title: string
  content: string
  scoreRules: ScanRuleTemplate | null
}

/** A filter of the pupils, as the service offers it. */
export interface ScanSubmitFilter {
  key?: string | null
  label?: string | null
  count?: number | null
}

/** A pupil, and what is registered. */
export interface ScanSubmitInfoItem {
  studentId?: string | null
  id?: string | null
  studentName?: string | null
  name?: string | null
  studentNo?: string | number | null
  no?: string | number | null
  itemCode?: string | number | null
  itemName?: string | null
  /** "1": handed in. */
  submitStatus?: string | number | null
  points?: number | string | null
  answerId?: string | null
  correctResult?: unknown
}

export type ScanSubmitInfo =
  | ScanSubmitInfoItem[]
  | { records?: ScanSubmitInfoItem[] | null; submittedList?: ScanSubmitInfoItem[] | null }

export interface ScanRegistration {
  homeworkId: string
  studentId: string
  /** Null, or left out: without points. */
  itemCode?: string | null
}

export interface ScanCounts {
  totalCount?: number | null
  submittedCount?: number | null
  notSubmittedCount?: number | null
}

export interface ScanAward {
  homeworkId: string
  studentIds: string[]
  points: number
  /** May be empty. */
  label: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/scanHomework/create': {
      again: 'adds'
      body: ScanHomeworkForm & { classIds: string[] }
      reply: unknown
    }
    'POST /user/scanHomework/update': {
      again: 'same'
      body: ScanHomeworkForm & { id: string }
      reply: unknown
    }
    'GET /user/scanHomework/detail/:id': { reply: ScanHomework | null }
    /** Some replies wrap the list. */
    'GET /user/config/scanHomeworkLevel': {
      reply:
        | ScanRuleTemplate[]
        | { templates?: ScanRuleTemplate[] | null; success?: boolean; code?: number }
        | null
    }
    /** Replaces the whole list. */
    'POST /user/config/scanHomeworkLevel': {
      again: 'same'
      body: { templates: ScanRuleTemplate[] }
      reply: unknown
    }
    'GET /user/scanHomework/statistic/submitInfo/:id/filters': { reply: ScanSubmitFilter[] | null }
    'POST /user/scanHomework/statistic/submitInfo/:id': {
      again: 'reads'
      /** Empty: all pupils. */
      body: { filterKey: string }
      reply: ScanSubmitInfo | null
    }
    'POST /user/scanHomework/statistic/submitInfo/:id/excel/base64': {
      again: 'reads'
      reply: string | null
    }
    'POST /user/scanHomework/manualAward': { again: 'adds'; body: ScanAward; reply: unknown }
    'POST /user/scanHomework/register': {
      again: 'same'
      body: ScanRegistration
      reply: ScanCounts | null
    }
    'POST /user/scanHomework/deleteRecord': {
      again: 'same'
      body: { homeworkId: string; studentId: string }
      reply: unknown
    }
  }
}

export async function createScanHomework(homework: ScanHomeworkForm & { classIds: string[] }) {
  await creating(
    'taskCreated',
    apiClient.post('/user/scanHomework/create', homework, { ifLost: 'task' }),
  )
}

export const updateScanHomework = (homework: ScanHomeworkForm & { id: string }) =>
  apiClient.post('/user/scanHomework/update', homework, { ifLost: 'reload' })

export async function getScanHomework(id: string): Promise<ScanHomework> {
  const homework = await apiClient.get('/user/scanHomework/detail/:id', { id })
  if (!homework || !Object.keys(homework).length) throw new Error('The reply has no homework')
  return homework
}

export const getScanRuleTemplates = () => apiClient.get('/user/config/scanHomeworkLevel')

export const saveScanRuleTemplates = (templates: ScanRuleTemplate[]) =>
  apiClient.post('/user/config/scanHomeworkLevel', { templates }, { ifLost: 'reload' })

export const getScanSubmitFilters = (id: string) =>
  apiClient.get('/user/scanHomework/statistic/submitInfo/:id/filters', { id })

export const getScanSubmitInfo = (id: string, filterKey: string) =>
  apiClient.post('/user/scanHomework/statistic/submitInfo/:id', { id }, { filterKey })

/** A spreadsheet, as Base64 text. */
export const getScanTable = (id: string) =>
  apiClient.post('/user/scanHomework/statistic/submitInfo/:id/excel/base64', { id })

export const awardPupils = (award: ScanAward) =>
  apiClient.post('/user/scanHomework/manualAward', award, { ifLost: 'points' })

/** Also changes the item of a pupil who is registered already. */
export const registerHandIn = (registration: ScanRegistration) =>
  apiClient.post('/user/scanHomework/register', registration, { ifLost: 'reload' })

export const deleteHandIn = (homeworkId: string, studentId: string) =>
  apiClient.post('/user/scanHomework/deleteRecord', { homeworkId, studentId }, { ifLost: 'reload' })
