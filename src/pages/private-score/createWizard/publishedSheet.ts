import { getScoreSheet } from '@/api/scores/sheets'
import { newSheetForm, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import { fillForm } from '@/pages/private-score/rules/storedSheet'

export type PublishedForm = SheetForm & { sheetId: string }

export async function loadPublished(sheetId: string): Promise<PublishedForm> {
  const form = newSheetForm()
  fillForm(form, await getScoreSheet(sheetId))
  // The class stays, and the scores are there.
  return { ...form, sheetId, step: form.step === 4 ? 4 : 3 }
}
