import { getScoreSheet } from '@/api/scores/sheets'
import { keepLocal, restoreDropped } from '@/pages/private-score/rules/mergedSheet'
import { getRoster } from '@/pages/private-score/rules/rowPupils'
import { newSheetForm, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import { fillForm } from '@/pages/private-score/rules/storedSheet'

export type PublishedForm = SheetForm & { sheetId: string }

export async function loadPublished(sheetId: string): Promise<PublishedForm> {
  const form = newSheetForm()
  fillForm(form, await getScoreSheet(sheetId))
  // The class stays, and the scores are there.
  return { ...form, sheetId, step: form.step === 4 ? 4 : 3 }
}

/** The sheet as it is by now, with the same rows. */
export async function reloadPublished(opened: PublishedForm, form: SheetForm) {
  const stored = await loadPublished(opened.sheetId)
  restoreDropped(stored, opened, await getRoster(opened.classId))
  keepLocal(stored, opened, form)
  return stored
}
