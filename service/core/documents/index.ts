import { createBackgroundProcess } from '@service/core/background'

export type { Cell, Report, ReportPart, Sheet, ArchivedFile } from './report'

const inBackground = createBackgroundProcess()

/** Document writers. They run in a background process, so they don't block the server. */
export const { wordDocument, pdfDocument, qrCodeSheets, spreadsheet, archive } = inBackground<
  typeof import('./writers')
>(new URL('./writers.ts', import.meta.url))
