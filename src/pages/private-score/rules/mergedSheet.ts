import type { StudentRecord } from '@/api/classes/pupils'
import { deepClone } from '@/utils/deepClone'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { haveOneName, matchRows, pupilIdOf } from './rowPupils'
import { scoreOf } from './scoreCells'
import { fitCells, renameSubject, type ScoreRow, type SheetForm } from './sheetForm'

type Table = Pick<SheetForm, 'subjects' | 'rows'>

/** Without a pupil of the class, the name and number tell the rows apart. */
function areOnePupil(a: ScoreRow, b: ScoreRow) {
  const [one, other] = [a, b].map((row) => pupilIdOf(row, row.classId))
  return one || other ? one === other : haveOneName(a, b) && a.studentNo === b.studentNo
}

const isIn = ({ rows }: Table, row: ScoreRow) => rows.some((one) => areOnePupil(one, row))
const has = ({ subjects }: Table, name: string) => subjects.some((one) => one.name === name)
const isScored = ({ rows }: Table, name: string) =>
  rows.some(({ scores }) => scoreOf(scores[name]) !== undefined)

/** Takes along what the service doesn't know, or has dropped: then it can be told who changed what. */
export function recall(
  stored: SheetForm,
  opened: SheetForm,
  form: SheetForm,
  roster?: StudentRecord[],
) {
  restoreDropped(stored, opened, roster)
  keepLocal(stored, opened, form)
}

/**
 * What only this phone knows: the rows stay the same ones, a pupil with another name by now has been
 * one of the roster, and the teacher has set a standard herself.
 */
function keepLocal(stored: SheetForm, opened: SheetForm, form: SheetForm) {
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
function restoreDropped(stored: SheetForm, opened: SheetForm, roster: StudentRecord[] = []) {
  const known = new Set(roster.map(({ id }) => String(id)))
  // A pupil may be there under a new id, but not as a namesake who has his own row.
  const added = stored.rows.filter((row) => !isIn(opened, row))
  opened.rows.forEach((row, at) => {
    const isThere = isIn(stored, row) || added.some((other) => haveOneName(other, row))
    if (row.studentId && !known.has(row.studentId) && !isThere)
      stored.rows.splice(at, 0, deepClone(row))
  })
}

/** A new subject or pupil begins with blank cells, which are no change of the scores. */
export function mergeSheets<T extends Table>(...sheets: [opened: T, edited: T, current: T]): T {
  const [opened, edited, current] = deepClone(sheets)
  followRenames(opened, current, edited)
  followRenames(opened, edited, current)
  // Whoever has deleted an empty subject didn't mean the scores that the other has entered since.
  const sides = [edited, current]
  opened.subjects = opened.subjects.filter(
    ({ name }) =>
      isScored(opened, name) ||
      sides.every((side) => has(side, name)) ||
      !sides.some((side) => isScored(side, name)),
  )
  const subjects = [opened, edited, current].flatMap((sheet) => sheet.subjects)
  const added = edited.rows.filter((row) => isIn(current, row) && !isIn(opened, row))
  opened.rows.push(...added.map((row) => ({ ...row, scores: {} })))
  for (const { rows } of [opened, edited, current]) fitCells({ subjects, rows })
  const merged = mergeEdits(opened, edited, current)
  fitCells(merged)
  return merged
}

/**
 * A new subject in the place of another is the same one, if the pupils have kept their scores. An empty
 * one may have been replaced.
 */
function followRenames(opened: Table, renamed: Table, other: Table) {
  opened.subjects.forEach(({ name }, at) => {
    const to = renamed.subjects.at(at)?.name
    if (!to || has(opened, to) || has(renamed, name)) return
    const hasKept = (row: ScoreRow) => {
      const now = renamed.rows.find((one) => areOnePupil(one, row))
      return scoreOf(now?.scores[to]) === scoreOf(row.scores[name])
    }
    const scored = opened.rows.filter((row) => scoreOf(row.scores[name]) !== undefined)
    const kept = scored.filter(hasKept).length
    if (!kept || kept < scored.length / 2) return
    renameSubject(opened, name, to)
    if (!has(other, to)) renameSubject(other, name, to)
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
  recall(stored, opened, form, roster)
  // Only then can it be told whose rows were changed.
  if (roster) for (const sheet of [opened, stored, form]) matchRows(sheet, roster)
  const merged = mergeSheets(sharedPart(opened), sharedPart(form), sharedPart(stored))
  if (!isSame(merged, sharedPart(form))) Object.assign(form, merged)
}
