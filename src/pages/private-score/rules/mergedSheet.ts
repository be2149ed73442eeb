import type { StudentRecord } from '@/api/classes/pupils'
import { deepClone } from '@/utils/deepClone'
import { mergeEdits } from '@/utils/mergeEdits'
import { haveOneName, matchRows } from './rowPupils'
import { fitCells, type ScoreRow, type SheetForm } from './sheetForm'

const areOnePupil = (a: ScoreRow, b: ScoreRow) =>
  a.studentId || b.studentId
    ? a.studentId === b.studentId
    : haveOneName(a, b) && a.studentNo === b.studentNo

/** Loaded again, the rows stay the same ones for this phone. */
export function keepKeys(stored: SheetForm, { rows }: SheetForm) {
  const left = new Set(rows)
  for (const row of stored.rows) {
    const own = [...left].find((other) => areOnePupil(other, row))
    if (!own) continue
    left.delete(own)
    row.key = own.key
  }
}

/**
 * The service drops the scores of a pupil who is deleted from the roster, also when the whole list is
 * entered anew. That is nobody's wish for this table, so it keeps them.
 */
export function restoreDropped(stored: SheetForm, opened: SheetForm, roster: StudentRecord[] = []) {
  const known = new Set(roster.map(({ id }) => String(id)))
  opened.rows.forEach((row, at) => {
    const isThere = stored.rows.some((other) => areOnePupil(other, row) || haveOneName(other, row))
    if (row.studentId && !known.has(row.studentId) && !isThere)
      stored.rows.splice(at, 0, deepClone(row))
  })
}

/** What other devices change, too. */
const sharedPart = ({ name, examDay, subjects, rows, visible, requireSignature }: SheetForm) => ({
  name,
  examDay,
  subjects,
  rows,
  visible,
  requireSignature,
})

/** Takes in what another device has saved in this draft since this one did. */
export function takeStored(form: SheetForm, stored: SheetForm, roster?: StudentRecord[]) {
  if (!form.saved) return
  const opened = deepClone(form.saved)
  restoreDropped(stored, opened, roster)
  // Only then can it be told whose rows were changed.
  if (roster) for (const sheet of [opened, stored, form]) matchRows(sheet, roster)
  keepKeys(stored, form)
  Object.assign(form, mergeEdits(sharedPart(opened), sharedPart(form), sharedPart(stored)))
  fitCells(form)
}
