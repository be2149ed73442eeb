import type { ImportedSheet } from '@/api/scores/imports'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'

/** What the teacher brings to the table: scores, or only its subjects. */
export interface ImportResult extends Pick<ImportedSheet, 'subjects' | 'records'> {
  method: NonNullable<SheetForm['importMethod']>
  /** Of a spreadsheet, like the errors. */
  summary?: ImportedSheet['summary']
  errors?: unknown[]
}
