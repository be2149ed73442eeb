import { createBackgroundProcess } from '@service/core/background'

export type { Report, ReportPart, Sheet, ArchivedFile } from './report'

const inBackground = createBackgroundProcess()

/** Files that really open. Making them doesn't hold up the server. */
export const { wordDocument, pdfDocument, spreadsheet, archive } = inBackground<
  typeof import('./writers')
>(new URL('./writers.ts', import.meta.url))
