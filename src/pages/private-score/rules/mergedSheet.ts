import type { StudentRecord } from '@/api/classes/pupils'
import { deepClone } from '@/utils/deepClone'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { haveOneName, matchRows, pupilIdOf } from './rowPupils'
import { fitCells, type ScoreRow, type SheetForm } from './sheetForm'

/** Without a pupil of the class, the name and number tell the rows apart. */
function areOnePupil(a: ScoreRow, b: ScoreRow) {
  const [one, other] = [a, b].map((row) => pupilIdOf(row, row.classId))
  return one || other ? one === other : haveOneName(a, b) && a.studentNo === b.studentNo
}

/**
 * What only this phone knows: the rows stay the same ones, a pupil with another name by now has been
 * one of the roster, and the teacher has set a standard herself.
 */
export function keepLocal(stored: SheetForm, opened: SheetForm, form: SheetForm) {
  // A name may have been changed since, or just before a reply got lost.
  const rows = [...opened.rows, ...form.rows]
  const left = new Set(rows.map(({ key }) => key))
  for (const row of stored.rows) {
    const own = rows.find((other) => left.has(other.key) && areOnePupil(other, row))
    if (!own) continue
    left.delete(own.key)
    row.key = own.key
    if (!row.studentId)
      Object.assign(row, { studentId: own.studentId, originalName: own.originalName })
  }
  for (const subject of stored.subjects) {
    subject.isCustom = form.subjects.some(({ name, isCustom }) => isCustom && name === subject.name)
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

/** A new subject gives each pupil a blank cell, which is no change of his scores. */
export function mergeSheets<T extends Parameters<typeof fitCells>[0]>(
  ...sheets: [opened: T, edited: T, current: T]
): T {
  const subjects = sheets.flatMap((sheet) => sheet.subjects)
  const [opened, edited, current] = deepClone(sheets)
  for (const { rows } of [opened, edited, current]) fitCells({ subjects, rows })
  const merged = mergeEdits(opened, edited, current)
  fitCells(merged)
  return merged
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
  keepLocal(stored, opened, form)
  // Only then can it be told whose rows were changed.
  if (roster) for (const sheet of [opened, stored, form]) matchRows(sheet, roster)
  const merged = mergeSheets(sharedPart(opened), sharedPart(form), sharedPart(stored))
  if (!isSame(merged, sharedPart(form))) Object.assign(form, merged)
}
