import { apiClient, type ApiEnvelope } from '@/api/apiClient'
import { upload } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import { unwrapped, type MayBeWrapped } from './replies'
import type { SheetSubject } from './sheets'

/** A pupil's scores, as the service has read them from a spreadsheet or a photo. */
export interface ImportedRecord {
  /** Missing for a name that it has not found on the roster. */
  studentId?: string | number | null
  studentName?: string | null
  studentNo?: string | null
  /** Scores are texts: "95.00". Empty: none. */
  items?: Array<{ subject?: string | null; score?: string | null }> | null
}

export interface ImportedSheet {
  subjects: SheetSubject[]
  records: ImportedRecord[]
  summary: ImportSummary
  /** The problems that the service has found in the spreadsheet. */
  errors: unknown[]
}

interface ImportSummary {
  /** How many pupils the spreadsheet has. */
  totalCount: number
  /** Those of them who are on the roster. */
  matchedCount: number
  errorCount: number
  subjectCount: number
}

type SpreadsheetReply = { [key in keyof ImportedSheet]?: ImportedSheet[key] | null }

declare module '@/api/calls' {
  interface Calls {
    /** A multipart form with the spreadsheet as its `file`. */
    'POST /user/private-score/sheet/:classId/import/excel': {
      again: 'reads'
      reply: SpreadsheetReply
    }
    'POST /user/private-score/sheet/:classId/recognize': {
      again: 'reads'
      body: { imageUrls: string[] }
      reply: MayBeWrapped<{ records?: ImportedRecord[] | null }>
    }
  }
}

/** Rejects with the reason as `msg`, and with a `RequestError` when no reply came. */
export async function importSpreadsheet(classId: string, file: File): Promise<ImportedSheet> {
  const path = `user/private-score/sheet/${encodeURIComponent(classId)}/import/excel`
  const headers = { token: useUserStore().token }
  const { status, body } = await upload({ url: apiClient.baseUrl + path, file, headers })
  return readImport(body, status)
}

/** This call has success codes of its own. */
export function readImport(body: string, status: number): ImportedSheet {
  let reply: (Partial<ApiEnvelope> & { success?: boolean }) | null
  try {
    reply = JSON.parse(body)
  } catch {
    throw { msg: `导入结果解析失败(HTTP ${status})` }
  }
  const isDone = reply?.success === true || reply?.code === 0 || reply?.code === 200
  if (!isDone || !reply?.data) throw { msg: reply?.msg || '导入失败' }
  const { subjects, records, summary, errors } = reply.data as SpreadsheetReply
  return {
    subjects: subjects ?? [],
    records: records ?? [],
    summary: summary ?? { totalCount: 0, matchedCount: 0, errorCount: 0, subjectCount: 0 },
    errors: errors ?? [],
  }
}

/** Empty when the pictures show no scores. */
export async function recognizeScores(classId: string, imageUrls: string[]) {
  const path = '/user/private-score/sheet/:classId/recognize'
  const records = unwrapped(await apiClient.post(path, { classId }, { imageUrls }))?.records
  return Array.isArray(records) ? records : []
}
