import type { StudentRecord } from '@/api/classes/pupils'
import type { ImportedRecord } from '@/api/scores/imports'
import type { SheetSubject } from '@/api/scores/sheets'
import { deepClone } from '@/utils/deepClone'
import { haveOneName, pupilIdOf } from './rowPupils'
import { importedCell, scoreOf } from './scoreCells'
import {
  fitCells,
  hasScores,
  newRow,
  newSubject,
  type ScoreRow,
  type SheetForm,
  type SubjectForm,
} from './sheetForm'
import { bySort, readStandard, textOf } from './storedSheet'

interface ImportedScores {
  subjects: SheetSubject[]
  records: ImportedRecord[]
  /** The subjects come with their level standards. */
  hasStandards?: boolean
}

/** The subjects that come in follow those that are kept. None: all stay as they are. */
function joinSubjects(
  form: SheetForm,
  { subjects, hasStandards }: Omit<ImportedScores, 'records'>,
  isKept: (subject: SubjectForm) => boolean,
) {
  const named = new Map(
    [...subjects].sort(bySort).map((subject) => [subject.subject ?? '', subject]),
  )
  named.delete('')
  if (!named.size) return
  const kept = form.subjects.filter(isKept)
  for (const { name } of kept) named.delete(name)
  const added = [...named].map(([name, subject]) => ({
    ...(form.subjects.find((other) => other.name === name) ?? newSubject(name)),
    ...(hasStandards && { standard: readStandard(subject) }),
  }))
  form.subjects = [...kept, ...added]
  fitCells(form)
}

/** The subjects of a table that is filled in by hand. One that has scores only gets more of them. */
export function takeSubjects(form: SheetForm, subjects: SheetSubject[]) {
  const isFilled = form.rows.some(hasScores)
  joinSubjects(form, { subjects }, () => isFilled)
}

/**
 * The form with the scores that come in: for pupils and subjects that it has already, or new ones. A
 * subject without any score was only proposed: everybody would be absent in it.
 */
export function withScores(
  form: SheetForm,
  { records, ...imported }: ImportedScores,
  roster: StudentRecord[] = [],
): SheetForm {
  const joined = deepClone(form)
  joinSubjects(joined, imported, ({ name }) =>
    form.rows.some(({ scores }) => scoreOf(scores[name]) !== undefined),
  )
  const incoming = joinPages(records).map((record) => readRecord(record, joined))
  const doubtful = incoming.filter((row) => row.studentId && !isSure(row, incoming, roster))
  // The number may be that of the pupil whom the service has found, and would mislead the teacher.
  for (const row of doubtful) Object.assign(row, { studentId: null, studentNo: '' })
  const places = incoming.map((row) => findRow(row, incoming, joined, roster))
  incoming.forEach((row, at) => {
    const place = places[at]
    if (!place) return joined.rows.push(row)
    const cells = Object.entries(row.scores).filter(([, score]) => score !== null)
    Object.assign(place.scores, Object.fromEntries(cells))
  })
  return joined
}

/** The ends of photographed lists overlap, and each subject may have a list of its own. */
function joinPages(records: ImportedRecord[]): ImportedRecord[] {
  const joined: ImportedRecord[] = []
  for (const record of records) {
    const own = joined.find((one) => areOfOnePupil(one, record))
    if (own) own.items = [...(own.items ?? []), ...(record.items ?? [])]
    else joined.push({ ...record })
  }
  return joined
}

/** A namesake has other scores, or was absent. */
const areOfOnePupil = (one: ImportedRecord, other: ImportedRecord) =>
  textOf(one.studentId) !== null &&
  textOf(one.studentId) === textOf(other.studentId) &&
  (!one.studentNo || !other.studentNo || one.studentNo === other.studentNo) &&
  !one.items?.some(({ subject, score }) =>
    other.items?.some((item) => item.subject === subject && item.score !== score),
  )

function readRecord(record: ImportedRecord, form: SheetForm): ScoreRow {
  const pupil = {
    studentId: textOf(record.studentId),
    name: record.studentName ?? '',
    studentNo: record.studentNo ?? '',
  }
  const row = newRow(pupil, form)
  for (const { subject, score } of record.items ?? []) {
    if (subject && Object.hasOwn(row.scores, subject)) row.scores[subject] = importedCell(score)
  }
  return row
}

/**
 * Whether the service can know whose scores these are. A table of the whole grade may have more pupils
 * of one name than the class: then only their numbers tell.
 */
function isSure(pupil: ScoreRow, incoming: ScoreRow[], roster: StudentRecord[]) {
  const { studentId, studentNo } = pupil
  const namesakes = incoming.filter((one) => one !== pupil && haveOneName(one, pupil))
  const known = roster.filter((one) => haveOneName(one, pupil))
  const isContested = namesakes.some((one) => one.studentId === studentId)
  if (!isContested && (!known.length || namesakes.length < known.length)) return true
  return (
    namesakes.every((one) => one.studentNo && one.studentNo !== studentNo) &&
    known.some((one) => String(one.id) === studentId && one.studentNo === studentNo)
  )
}

/** The row that a pupil has already. Nobody gets the scores of a namesake, who may have no row yet. */
function findRow(
  pupil: ScoreRow,
  incoming: ScoreRow[],
  { rows, classId }: SheetForm,
  roster: StudentRecord[],
) {
  const id = pupilIdOf(pupil, classId)
  const own = id && rows.find((row) => pupilIdOf(row, classId) === id)
  if (own) return own
  const hasNamesake = roster.filter((one) => haveOneName(one, pupil)).length > 1
  const areOne = (row: ScoreRow) =>
    haveOneName(row, pupil) &&
    (row.studentNo && pupil.studentNo ? row.studentNo === pupil.studentNo : !hasNamesake)
  const [found, ...others] = rows.filter(areOne)
  const isOnly = found && !others.length && incoming.filter(areOne).length === 1
  return isOnly && !(id && pupilIdOf(found, classId)) ? found : undefined
}

/** The subjects that a photographed list names, in the order in which they first appear. */
export function subjectsIn(records: ImportedRecord[]): SheetSubject[] {
  const names = records.flatMap(({ items }) => (items ?? []).map(({ subject }) => subject))
  return [...new Set(names)].filter(Boolean).map((subject, sort) => ({ subject, sort }))
}
