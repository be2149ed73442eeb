import { apiClient } from '@/api/apiClient'
import type { TranslatedPolishCode } from '@/api/essays/polishCode'

/* Files that the service generates at once for one essay. */

declare module '@/api/calls' {
  interface Calls {
    'GET /user/record/export/word/v2/:id': { reply: Blob }
    'GET /user/record/export/zw/pdf/:id': { reply: Blob }
    'GET /user/record/export/polish/:id': { reply: Blob }
    'GET /user/record/export/basePolish/:id': { reply: Blob }
    'GET /user/record/export/modelPolish/:id': { reply: Blob }
    'POST /user/record/export/polish/v2/:id': {
      again: 'reads'
      body: { type: TranslatedPolishCode; exportTranslation: boolean }
      reply: Blob
    }
  }
}

export const wordReportUrl = (id: string) =>
  apiClient.fileUrl('/user/record/export/word/v2/:id', { id })

export const pdfReportUrl = (id: string) =>
  apiClient.fileUrl('/user/record/export/zw/pdf/:id', { id })

/** One polished version as a Word document. */
export const polishFileUrl = (id: string, version: 'polish' | 'basePolish' | 'modelPolish') =>
  apiClient.fileUrl(`/user/record/export/${version}/:id`, { id })

/** One polished version with its translation, as a Word document. */
export const translatedPolishRequest = (id: string, type: TranslatedPolishCode) =>
  apiClient.fileRequest(
    '/user/record/export/polish/v2/:id',
    { id },
    { type, exportTranslation: true },
  )
