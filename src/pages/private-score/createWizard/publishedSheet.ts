import { getScoreSheet } from '@/api/scores/sheets'
import { scoreOf } from '@/pages/private-score/rules/scoreCells'
import {
  fitCells,
  newSheetForm,
  type ScoreRow,
  type SheetForm,
} from '@/pages/private-score/rules/sheetForm'
import { fillForm } from '@/pages/private-score/rules/storedSheet'

export type PublishedForm = SheetForm & { sheetId: string }

export async function loadPublished(sheetId: string): Promise<PublishedForm> {
  const form = newSheetForm()
  fillForm(form, await getScoreSheet(sheetId))
  // The class stays, and the scores are there.
  return { ...form, sheetId, step: form.step === 4 ? 4 : 3 }
}

/**
 * Several teachers may enter scores: those that she has not changed stay as they have them. The service
 * may have any of the `versions`: the sheet as it was opened, or as she has tried to save it since. A
 * score that differs from any of them is hers.
 */
export function keepEntered(form: SheetForm, versions: SheetForm[], current: SheetForm) {
  const known = [...versions, form].flatMap(({ subjects }) => subjects)
  const names = new Set(known.map(({ name }) => name))
  form.subjects.push(...current.subjects.filter(({ name }) => !names.has(name)))
  fitCells(form)
  const found = new Set<ScoreRow | undefined>()
  for (const row of current.rows) {
    const isNext = (one: ScoreRow) => isOne(one, row) && !found.has(one)
    const [own, ...before] = [form, ...versions].map(({ rows }) => rows.find(isNext))
    for (const one of [own ?? row, ...before]) found.add(one)
    if (!own && !before.some(Boolean)) form.rows.push(row)
    for (const subject in own?.scores) {
      const isHers = before.some(
        (one) => scoreOf(one?.scores[subject]) !== scoreOf(own.scores[subject]),
      )
      if (!isHers && subject in row.scores) own.scores[subject] = row.scores[subject]
    }
  }
  fitCells(form)
}

/** Those who were typed in have no id, and may have one name. */
const isOne = (one: ScoreRow, other: ScoreRow) =>
  one.studentId === other.studentId && (one.studentId !== null || one.name === other.name)
