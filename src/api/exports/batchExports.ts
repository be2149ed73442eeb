import { apiClient } from '@/api/apiClient'

/**
 * Exports of many works at once. The service makes them in the background and lists them in the
 * export centre. Code 1002: there is nothing to export.
 */

export type ReportFormat = 'Word' | 'PDF'

export interface ExportChoice {
  duration: 'Today' | 'Yesterday' | 'Custom'
  /** The chosen works; empty for a whole day. */
  ids: string[]
}

/** Works that were handed in together, or what a class handed in. */
export type ExportTarget = { batchId: string } | { homeworkId: string }

/** 3 improved, 4 corrected, 5 upgraded. */
export type PolishExportType = 3 | 4 | 5

const essays = '/user/record/export'

export const exportChosenEssays = ({ duration, ids }: ExportChoice, format: ReportFormat) =>
  apiClient.post(`${essays}/batch/${format === 'Word' ? 'exec/v2' : 'pdf'}`, {
    duration,
    ids,
    homeworkId: null,
  })

export const exportChosenWordWorks = ({ duration, ids }: ExportChoice) =>
  apiClient.post('/user/zc/v2/export/batchByIds', { duration, ids })

export function exportEssays(target: ExportTarget, format: ReportFormat) {
  if ('batchId' in target) {
    const path = format === 'Word' ? 'batch/v2' : 'pdfByBatchId'
    return apiClient.get(`${essays}/${path}/${target.batchId}`)
  }
  const path = format === 'Word' ? 'export/v2' : 'pdfByHomeworkId'
  return apiClient.get(`${essays}/${path}/${target.homeworkId}`)
}

/** Polished versions on grid paper. */
export const exportPolishedEssays = (target: ExportTarget, type: PolishExportType) =>
  apiClient.post(`${essays}/batch/polish`, { ...target, type })

/** Works graded by AI. */
export const exportSmartWorks = (target: ExportTarget, format: ReportFormat) =>
  apiClient.post(`/user/smartGrading/export/${format.toLowerCase()}/batch`, target)

export const exportWordBatch = (batchId: string) =>
  apiClient.get(`/user/zc/v2/export/batch/${batchId}`)

export const exportWordHomework = (homeworkId: string) =>
  apiClient.get(`/user/zc/export/class/${homeworkId}`)
