import { apiClient } from '@/api/apiClient'
import type { PolishCode } from '@/api/essays/polishCode'

/**
 * Exports of many works at once. The service generates them in the background and lists them in the
 * export centre. Code 1002: there is nothing to export.
 */

/** Where it shows whether an export whose reply got lost has begun. */
const inCentre = { ifLost: 'export' } as const

export type ReportFormat = 'Word' | 'PDF'

export interface ExportChoice {
  duration: 'Today' | 'Yesterday' | 'Custom'
  /** The chosen works; empty for a whole day. */
  ids: string[]
}

/** A batch submitted without a class, or a class's homework. */
export type ExportTarget = { batchId: string } | { homeworkId: string }

/** The same, or the chosen works. */
type SmartExportTarget = ExportTarget | { answerIds: string[] }

declare module '@/api/calls' {
  interface Calls {
    'POST /user/record/export/batch/exec/v2': {
      again: 'adds'
      body: ExportChoice & { homeworkId?: string | null }
    }
    'POST /user/record/export/batch/pdf': {
      again: 'adds'
      body: ExportChoice & { homeworkId: string | null }
    }
    'GET /user/record/export/batch/v2/:batchId': { again: 'adds' }
    'GET /user/record/export/pdfByBatchId/:batchId': { again: 'adds' }
    'GET /user/record/export/export/v2/:homeworkId': { again: 'adds' }
    'GET /user/record/export/pdfByHomeworkId/:homeworkId': { again: 'adds' }
    'POST /user/record/export/batch/polish': {
      again: 'adds'
      /** Without ids: all essays. */
      body: ExportTarget & { type: PolishCode; ids?: string[] }
    }

    'POST /user/record/export/exportStudentReport/v2': {
      again: 'adds'
      body: { studentIds: string[]; homeworkIds: string[] }
    }

    'POST /user/smartGrading/export/word/batch': { again: 'adds'; body: SmartExportTarget }
    'POST /user/smartGrading/export/pdf/batch': { again: 'adds'; body: SmartExportTarget }

    /** The chosen sheets of a homework, or of one question's batch. */
    'POST /user/zc/export/batchByIds': {
      again: 'adds'
      body: { zcAnswerIds: string[]; homeworkId?: string }
    }
    'POST /user/zc/v2/export/batchByIds': { again: 'adds'; body: ExportChoice }
    'GET /user/zc/v2/export/batch/:batchId': { again: 'adds' }
    'GET /user/zc/export/class/:homeworkId': { again: 'adds' }
  }
}

export function exportChosenEssays(
  { duration, ids }: ExportChoice,
  format: ReportFormat,
  homeworkId: string | null = null,
) {
  const path =
    format === 'Word' ? '/user/record/export/batch/exec/v2' : '/user/record/export/batch/pdf'
  return apiClient.post(path, { duration, ids, homeworkId }, inCentre)
}

/** Model essays of a class, by the ids of the essays. */
export const exportModelEssays = (ids: string[]) =>
  apiClient.post('/user/record/export/batch/exec/v2', { duration: 'Custom', ids }, inCentre)

export function exportEssays(target: ExportTarget, format: ReportFormat) {
  if ('batchId' in target) {
    return format === 'Word'
      ? apiClient.get('/user/record/export/batch/v2/:batchId', target, inCentre)
      : apiClient.get('/user/record/export/pdfByBatchId/:batchId', target, inCentre)
  }
  return format === 'Word'
    ? apiClient.get('/user/record/export/export/v2/:homeworkId', target, inCentre)
    : apiClient.get('/user/record/export/pdfByHomeworkId/:homeworkId', target, inCentre)
}

/** Polished versions on grid paper, of all essays or of the chosen ones. */
export const exportPolishedEssays = (target: ExportTarget, type: PolishCode, ids?: string[]) =>
  apiClient.post('/user/record/export/batch/polish', { ...target, type, ids }, inCentre)

/** The essays of these pupils in these homeworks. */
export const exportCollection = (studentIds: string[], homeworkIds: string[]) =>
  apiClient.post(
    '/user/record/export/exportStudentReport/v2',
    { studentIds, homeworkIds },
    inCentre,
  )

/** Works graded by AI. */
export const exportSmartWorks = (target: SmartExportTarget, format: ReportFormat) =>
  format === 'Word'
    ? apiClient.post('/user/smartGrading/export/word/batch', target, inCentre)
    : apiClient.post('/user/smartGrading/export/pdf/batch', target, inCentre)

export const exportChosenWordWorks = ({ duration, ids }: ExportChoice) =>
  apiClient.post('/user/zc/v2/export/batchByIds', { duration, ids }, inCentre)

export const exportWordBatch = (batchId: string) =>
  apiClient.get('/user/zc/v2/export/batch/:batchId', { batchId }, inCentre)

export const exportWordHomework = (homeworkId: string) =>
  apiClient.get('/user/zc/export/class/:homeworkId', { homeworkId }, inCentre)

export const exportPupilSheets = (zcAnswerIds: string[], homeworkId?: string) =>
  apiClient.post('/user/zc/export/batchByIds', { zcAnswerIds, homeworkId }, inCentre)
