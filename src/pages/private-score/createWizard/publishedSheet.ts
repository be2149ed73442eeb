import { getScoreSheet } from '@/api/scores/sheets'
import { recall } from '@/pages/private-score/rules/mergedSheet'
import { getRoster, matchRows } from '@/pages/private-score/rules/rowPupils'
import { newSheetForm, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import { fillForm } from '@/pages/private-score/rules/storedSheet'

export type PublishedForm = SheetForm & { sheetId: string }

export async function loadPublished(sheetId: string): Promise<PublishedForm> {
  const form = newSheetForm()
  fillForm(form, await getScoreSheet(sheetId))
  // The class stays, and the scores are there.
  return { ...form, sheetId, step: form.step === 4 ? 4 : 3 }
}

/** The sheet as it is by now, with the same rows. The form finds its pupils, too. */
export async function reloadPublished(opened: PublishedForm, form: SheetForm) {
  const stored = await loadPublished(opened.sheetId)
  const roster = await getRoster(opened.classId)
  // Together with an old list of the class, the service has dropped its scores.
  matchRows(form, roster, stored)
  recall(stored, opened, form, roster)
  return stored
}
