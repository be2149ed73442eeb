import type { ImportedSheet } from '@/api/scores/imports'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'

/** What the teacher brings to the table: scores, or only its subjects. */
export interface ImportResult extends ImportedSheet {
  method: NonNullable<SheetForm['importMethod']>
}
