import type { ImportedRecord } from '@/api/scores/imports'
import type { SheetSubject } from '@/api/scores/sheets'
import { importedCell } from './scoreCells'
import { blankCells, newRow, newSubject, type SheetForm } from './sheetForm'
import { bySort, readStandard, textOf } from './storedSheet'

interface ImportedScores {
  /** In the place of those of the sheet; empty: they stay. */
  subjects: SheetSubject[]
  records: ImportedRecord[]
  /** The subjects come with their level standards. */
  hasStandards?: boolean
}

/** A subject that was there before keeps its settings, and the pupils' scores in it. */
export function takeSubjects(form: SheetForm, subjects: SheetSubject[], hasStandards = false) {
  const named = new Map(
    [...subjects].sort(bySort).map((subject) => [subject.subject ?? '', subject]),
  )
  named.delete('')
  if (!named.size) return
  form.subjects = [...named].map(([name, subject]) => ({
    ...(form.subjects.find((other) => other.name === name) ?? newSubject(name)),
    ...(hasStandards && { standard: readStandard(subject) }),
  }))
  for (const row of form.rows) {
    const kept = Object.entries(row.scores).filter(([name]) => named.has(name))
    row.scores = { ...blankCells(form.subjects), ...Object.fromEntries(kept) }
  }
}

/** Replaces the table. */
export function takeScores(form: SheetForm, { subjects, records, hasStandards }: ImportedScores) {
  takeSubjects(form, subjects, hasStandards)
  form.rows = records.map(({ studentId, studentName, studentNo, items }) => {
    const pupil = {
      studentId: textOf(studentId),
      name: studentName ?? '',
      studentNo: studentNo ?? '',
    }
    const row = newRow(pupil, form)
    for (const { subject, score } of items ?? []) {
      if (subject && Object.hasOwn(row.scores, subject)) row.scores[subject] = importedCell(score)
    }
    return row
  })
}

/** The subjects that a photographed list names, in the order in which they first appear. */
export function subjectsIn(records: ImportedRecord[]): SheetSubject[] {
  const names = records.flatMap(({ items }) => (items ?? []).map(({ subject }) => subject))
  return [...new Set(names)].filter(Boolean).map((subject, sort) => ({ subject, sort }))
}
