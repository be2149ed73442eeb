import { getPupils, type StudentRecord } from '@/api/classes/pupils'
import { requireList } from '@/utils/lists/listReplies'
import { hasScores, type ScoreRow, type SheetForm } from './sheetForm'

/**
 * The pupil whose parents get the scores, when they are published to this class. Another name is
 * another pupil.
 */
export const pupilIdOf = (row: ScoreRow, classId: string) =>
  row.classId === classId && row.name.trim() === row.originalName.trim() ? row.studentId : null

/** The row becomes this pupil's, who has no scores in another one. */
export function giveRow(form: SheetForm, row: ScoreRow, pupil: StudentRecord) {
  const studentId = String(pupil.id)
  form.rows = form.rows.filter(
    (other) => other === row || pupilIdOf(other, form.classId) !== studentId,
  )
  // One with another name by now isn't this pupil's again, should it get the name back.
  for (const other of form.rows) if (other.studentId === studentId) other.studentId = null
  const { name } = pupil
  const studentNo = pupil.studentNo || row.studentNo
  Object.assign(row, { studentId, classId: form.classId, name, originalName: name, studentNo })
}

/** Pupils who were only added from the roster of another class don't belong into this one's table. */
export function dropForeignPupils(form: SheetForm) {
  form.rows = form.rows.filter(
    (row) => row.classId === form.classId || !row.studentId || hasScores(row),
  )
}

/** Many lists stretch a name of two characters to the width of three: 张 三. */
const plain = ({ name }: { name?: string | null }) => (name ?? '').replace(/\s/g, '')

/**
 * Rows that belong to nobody become those of the pupils with their names: the names were corrected,
 * or another class was chosen. Namesakes are left to the teacher.
 */
export function matchRows(form: SheetForm, roster: StudentRecord[]) {
  const ownersOf = (rows: ScoreRow[]) => new Set(rows.map((row) => pupilIdOf(row, form.classId)))
  const owners = ownersOf(form.rows)
  const ownersOfScores = ownersOf(form.rows.filter(hasScores))
  const unknown = form.rows.filter((row) => !pupilIdOf(row, form.classId))
  for (const row of unknown) {
    const hasName = (other: ScoreRow | StudentRecord) => plain(other) === plain(row)
    // A pupil whose name was misread seemed to be missing, and may have been added without scores.
    const taken = row.name === row.originalName ? owners : ownersOfScores
    const [pupil, ...namesakes] = roster.filter((one) => hasName(one) && !taken.has(String(one.id)))
    if (pupil && !namesakes.length && unknown.filter(hasName).length === 1)
      giveRow(form, row, pupil)
  }
}

/** Looks for the pupils of the rows that belong to nobody. */
export async function findPupils(form: SheetForm) {
  const { classId, rows } = form
  if (!classId || rows.every((row) => pupilIdOf(row, classId))) return
  const roster = requireList(await getPupils(classId))
  if (form.classId === classId) matchRows(form, roster)
}
