import type { ImportedSheet } from '@/api/scores/imports'

/** What the teacher brings to the table: scores, or only its subjects. */
export interface ImportResult extends ImportedSheet {
  method: 'excel' | 'camera' | 'manual'
}
