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

/** Several teachers may enter scores: what was blank when the sheet was opened stays as they have it. */
export function keepEntered(form: SheetForm, opened: SheetForm, current: SheetForm) {
  const names = new Set([...opened.subjects, ...form.subjects].map(({ name }) => name))
  form.subjects.push(...current.subjects.filter(({ name }) => !names.has(name)))
  fitCells(form)
  const found = new Set<ScoreRow | undefined>()
  for (const row of current.rows) {
    const isNext = (one: ScoreRow) => isOne(one, row) && !found.has(one)
    const [before, own] = [opened, form].map(({ rows }) => rows.find(isNext))
    found.add(before).add(own ?? row)
    if (!own && !before) form.rows.push(row)
    for (const subject in own?.scores) {
      if (scoreOf(before?.scores[subject]) === undefined)
        own.scores[subject] ??= row.scores[subject] ?? null
    }
  }
  fitCells(form)
}

/** Those who were typed in have no id, and may have one name. */
const isOne = (one: ScoreRow, other: ScoreRow) =>
  one.studentId === other.studentId && (one.studentId !== null || one.name === other.name)
