import { getPupils, type StudentRecord } from '@/api/classes/pupils'
import { requireList } from '@/utils/lists/listReplies'
import { scoreOf } from './scoreCells'
import { hasScores, type ScoreRow, type SheetForm } from './sheetForm'

/**
 * The pupil whose parents get the scores, when they are published to this class. Another name is
 * another pupil.
 */
export const pupilIdOf = (row: ScoreRow, classId: string) =>
  row.classId === classId && row.name.trim() === row.originalName.trim() ? row.studentId : null

/** Two scores in one subject can't both be one pupil's. */
export const areOfTwoPupils = (one: ScoreRow, other: ScoreRow) =>
  Object.keys(one.scores).some((subject) =>
    [one, other].every(({ scores }) => scoreOf(scores[subject]) !== undefined),
  )

/** The row becomes this pupil's, and takes in the one that he has already. */
export function giveRow(form: SheetForm, row: ScoreRow, pupil: StudentRecord) {
  const studentId = String(pupil.id)
  const isOwn = (other: ScoreRow) => other !== row && pupilIdOf(other, form.classId) === studentId
  const own = form.rows.find(isOwn)
  for (const subject in own?.scores) row.scores[subject] ??= own.scores[subject]
  form.rows = form.rows.filter((other) => !isOwn(other))
  // One with another name by now isn't this pupil's again, should it get the name back.
  for (const other of form.rows) if (other.studentId === studentId) other.studentId = null
  const { name } = pupil
  const studentNo = pupil.studentNo || row.studentNo
  Object.assign(row, { studentId, classId: form.classId, name, originalName: name, studentNo })
}

/**
 * Pupils who were only added from the roster of another class don't belong into this one's table. Once
 * it has scores, they stay: the class may have been chosen by mistake.
 */
export function dropForeignPupils(form: SheetForm) {
  if (form.rows.some(hasScores)) return
  form.rows = form.rows.filter(({ classId, studentId }) => classId === form.classId || !studentId)
}

/** Many lists stretch a name of two characters to the width of three: 张 三. */
const plain = ({ name }: { name?: string | null }) => (name ?? '').replace(/\s/g, '')

export const haveOneName = (a: ScoreRow | StudentRecord, b: ScoreRow | StudentRecord) =>
  plain(a) === plain(b)

/**
 * Finds the pupils of the rows on the roster as it is now. Some have left, and others are there anew,
 * under other ids. Rows that belong to nobody become those of the pupils with their names, which may
 * have been corrected, or another class was chosen. Namesakes are left to the teacher. What is
 * published stays with its pupils, also with those who have left.
 */
export function matchRows(form: SheetForm, roster: StudentRecord[], published?: SheetForm) {
  const known = new Set([
    ...roster.map(({ id }) => String(id)),
    ...(published?.rows ?? []).map(({ studentId }) => studentId),
  ])
  for (const row of form.rows) {
    if (row.classId === form.classId && !known.has(row.studentId)) row.studentId = null
  }
  const unknown = form.rows.filter((row) => !pupilIdOf(row, form.classId))
  for (const row of unknown) {
    const hasName = (other: ScoreRow | StudentRecord) => haveOneName(other, row)
    // A pupil whose name was misread may be there already: added by hand, or with other subjects.
    const isOther = (other: ScoreRow) => row.name === row.originalName || areOfTwoPupils(row, other)
    const taken = new Set(form.rows.filter(isOther).map((other) => pupilIdOf(other, form.classId)))
    const [pupil, ...namesakes] = roster.filter(hasName)
    const isSure = pupil && !namesakes.length && unknown.filter(hasName).length === 1
    if (!isSure || taken.has(String(pupil.id))) continue
    giveRow(form, row, pupil)
    // Publishing saves no pupils, but going on from the table does.
    form.step = Math.min(form.step, 3)
  }
}

export const getRoster = async (classId: string) => requireList(await getPupils(classId))

/** Asks for the roster, and returns it. */
export async function findPupils(form: SheetForm, published?: SheetForm) {
  const { classId } = form
  if (!classId) return []
  const roster = await getRoster(classId)
  if (form.classId === classId) matchRows(form, roster, published)
  return roster
}
