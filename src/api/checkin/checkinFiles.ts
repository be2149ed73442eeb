import { apiClient } from '@/api/apiClient'
import type { CheckinListQuery } from './checkinRecords'

export interface CheckinExportResult {
  /** Empty: there is nothing to export, and `message` says so. */
  base64?: string | null
  /** Without its extension. */
  fileName?: string | null
  message?: string | null
}

/** A spreadsheet, or an archive of the pupils' pictures and videos. */
export type CheckinExportKind = 'excel' | 'media'

declare module '@/api/calls' {
  interface Calls {
    'POST /user/checkin/export/excel': {
      again: 'reads'
      body: CheckinListQuery
      reply: CheckinExportResult
    }
    'POST /user/checkin/export/media': {
      again: 'reads'
      body: CheckinListQuery
      reply: CheckinExportResult
    }
  }
}

export const exportCheckinDay = (kind: CheckinExportKind, query: CheckinListQuery) =>
  apiClient.post(`/user/checkin/export/${kind}`, query)
