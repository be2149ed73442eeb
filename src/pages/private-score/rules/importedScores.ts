import type { ImportedRecord } from '@/api/scores/imports'
import type { SheetSubject } from '@/api/scores/sheets'
import { haveOneName } from './rowPupils'
import { importedCell } from './scoreCells'
import { newRow, newSubject, type ScoreRow, type SheetForm } from './sheetForm'
import { bySort, readStandard, textOf } from './storedSheet'

interface ImportedScores {
  subjects: SheetSubject[]
  records: ImportedRecord[]
  /** The subjects come with their level standards. */
  hasStandards?: boolean
}

/** What comes in takes the place of the whole table. Without subjects, the form keeps its own. */
export function replaceTable(form: SheetForm, { subjects, records, hasStandards }: ImportedScores) {
  const named = new Map(
    [...subjects].sort(bySort).map((subject) => [subject.subject ?? '', subject]),
  )
  named.delete('')
  if (named.size) {
    form.subjects = [...named].map(([name, subject]) => ({
      ...(form.subjects.find((other) => other.name === name) ?? newSubject(name)),
      ...(hasStandards && { standard: readStandard(subject) }),
    }))
  }
  form.rows = joinPages(records).map((record) => readRecord(record, form))
  // One may be a namesake, who must not get these scores. The number may be the other pupil's, too.
  const isShared = (row: ScoreRow) =>
    form.rows.some(
      (other) =>
        other !== row &&
        (other.studentId ? other.studentId === row.studentId : haveOneName(other, row)),
    )
  const shared = form.rows.filter((row) => row.studentId && isShared(row))
  for (const row of shared) Object.assign(row, { studentId: null, studentNo: '' })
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

/** The subjects that a photographed list names, in the order in which they first appear. */
export function subjectsIn(records: ImportedRecord[]): SheetSubject[] {
  const names = records.flatMap(({ items }) => (items ?? []).map(({ subject }) => subject))
  return [...new Set(names)].filter(Boolean).map((subject, sort) => ({ subject, sort }))
}
