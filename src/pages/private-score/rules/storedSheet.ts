/*
 * Converts a score sheet between the form that the teacher edits and the shapes that the service
 * takes and returns. On the way out, settingsOf builds the settings that a draft and a published
 * edit share, and draftOf and editOf add the records to them. On the way in, fillForm writes a
 * stored sheet into an existing form in place, while takeSaved only notes the ids that a save
 * returns. The order inside fillForm matters: the subjects must be there before their levels are
 * set and before the rows are read.
 */
import type {
  EditedRecord,
  LevelScope,
  SavedDraft,
  ScoreSheet,
  SheetDraft,
  SheetRecord,
  SheetSettings,
  SheetSubject,
  StatConfig,
} from '@/api/scores/sheets'
import { examDayOf, timeOfExamDay } from './examDay'
import { defaultLevels, setFullScore, type LevelForm } from './levels'
import { numberedId } from './numberedId'
import { pupilIdOf } from './rowPupils'
import { itemOf, storedCell } from './scoreCells'
import {
  defaultName,
  newRow,
  newSubject,
  type ScoreRow,
  type SheetForm,
  type SubjectForm,
} from './sheetForm'

/* Between the sheet that the teacher works on and the one that the service has. */

function levelScopeOf(subjects: SubjectForm[]): LevelScope {
  // Zero is tested first, so a form without subjects gives NONE, although its count also equals
  // its length. One of three subjects gives PART.
  const count = subjects.filter(({ showsLevel }) => showsLevel).length
  if (!count) return 'NONE'
  return count === subjects.length ? 'ALL' : 'PART'
}

export const settingsOf = (form: SheetForm): SheetSettings => ({
  name: form.name.trim() || defaultName,
  examTime: timeOfExamDay(form.examDay),
  levelScope: levelScopeOf(form.subjects),
  levelSubjects: form.subjects.filter(({ showsLevel }) => showsLevel).map(({ name }) => name),
  subjects: form.subjects.map(({ name, standard }, sort) => {
    // A full score that is empty or 0 goes out as 100, in both places below, so that they agree.
    // `sort` is the place in the form, by which bySort restores the order on loading.
    const fullScore = standard.fullScore || 100
    return {
      subject: name,
      fullScore,
      analysisRule: null,
      scoreLevel: {
        subjectName: name,
        fullScore,
        fullLabel: standard.fullLabel || '满分',
        levels: standard.levels.map(({ label, minScore }) => ({
          label,
          minScore: Number(minScore) || 0,
        })),
      },
      sort,
    }
  }),
  requireSignature: form.requireSignature,
  statConfig: { ...form.visible },
})

/**
 * Scores are looked up by subject name, so the items follow the order of the form's subjects.
 * `common` is spread last: a remark in it replaces one from itemOf.
 */
const recordsOf = (
  { classId, rows, subjects }: SheetForm,
  common: { remark?: string },
): EditedRecord[] =>
  rows.map((row) => ({
    studentId: pupilIdOf(row, classId),
    studentName: row.name,
    studentNo: row.studentNo,
    items: subjects.map((subject) => ({
      subject: subject.name,
      ...itemOf(row.scores[subject.name]),
      ...common,
    })),
  }))

export const draftOf = (form: SheetForm): SheetDraft => ({
  ...settingsOf(form),
  sheetId: form.sheetId,
  classId: numberedId(form.classId),
  step: form.step,
  records: recordsOf(form, { remark: '' }),
})

/** Of a published sheet. Without a remark, the ones that it has stay. */
export const editOf = (form: SheetForm) => ({ ...settingsOf(form), records: recordsOf(form, {}) })

/** The first save of a draft names the sheet. */
export function takeSaved(form: SheetForm, { sheetId, recordId }: SavedDraft) {
  // Only a form without an id takes this one, so later saves can't change it. The record id below
  // is replaced on each save, even by null.
  form.sheetId ??= textOf(sheetId)
  form.firstRecordId = textOf(recordId)
}

/** Takes a stored sheet into the form. What the service leaves out stays as it was. */
export function fillForm(form: SheetForm, { header, className, subjects, records }: ScoreSheet) {
  // A missing id becomes null here, which lets takeSaved fill it in after the next save.
  form.sheetId = textOf(header.id)
  form.classId = textOf(header.classId) ?? form.classId
  form.className = className || form.className
  form.name = header.name || form.name
  form.examDay = examDayOf(header.examTime)
  form.requireSignature = header.requireSignature === true
  // An empty list leaves the form's subjects alone. Otherwise filter makes a new array, so the
  // sort doesn't reorder the one in the reply.
  if (subjects.length) {
    form.subjects = subjects
      .filter(({ subject }) => subject)
      .sort(bySort)
      .map((subject) => ({ ...newSubject(subject.subject!), standard: readStandard(subject) }))
  }
  for (const subject of form.subjects) {
    subject.showsLevel =
      header.levelScope === 'ALL' ||
      (header.levelScope === 'PART' && (header.levelSubjects ?? []).includes(subject.name))
    // A missing rule gives NaN as its full score, which fails the test below and leaves the
    // standard alone.
    const rule = subjects.find((other) => other.subject === subject.name)?.analysisRule
    const fullScore = Number(rule?.fullScore)
    // Levels that no parent has seen yet begin with the full score that she has set for the analysis.
    if (!subject.showsLevel && subject.standard.fullScore === 100 && fullScore)
      setFullScore(subject.standard, fullScore)
  }
  // The keys come from the form, so unknown ones in the reply are ignored. A stored false is taken
  // over; only a missing or null value keeps the form's own.
  for (const key of Object.keys(form.visible) as Array<keyof StatConfig>) {
    form.visible[key] = header.statConfig?.[key] ?? form.visible[key]
  }
  form.rows = records.map((record) => readRow(record, form))
  form.importMethod = form.imported = undefined
  // A step of "3" becomes 3, while 0, 5 or a missing one starts at 1.
  form.step = [1, 2, 3, 4].includes(Number(header.step)) ? Number(header.step) : 1
}

/** A missing place counts as the first. */
export const bySort = (a: SheetSubject, b: SheetSubject) => (a.sort ?? 0) - (b.sort ?? 0)

export const textOf = (id?: string | number | null) =>
  id === undefined || id === null ? null : String(id)

/**
 * The full score in scoreLevel goes before the subject's own, even when it is 0: with 0 there and
 * 120 on the subject, the result is 100.
 */
export const readStandard = ({ fullScore, scoreLevel }: SheetSubject): LevelForm => ({
  fullScore: Number(scoreLevel?.fullScore ?? fullScore) || 100,
  fullLabel: scoreLevel?.fullLabel || '满分',
  levels: scoreLevel?.levels?.length
    ? scoreLevel.levels.map(({ label, minScore }) => ({ label, minScore: Number(minScore) || 0 }))
    : defaultLevels(),
})

function readRow(record: SheetRecord, form: SheetForm): ScoreRow {
  const row = newRow(
    {
      studentId: textOf(record.studentId),
      name: record.studentName ?? record.name ?? '',
      studentNo: record.studentNo ?? '',
    },
    form,
  )
  for (const item of record.items ?? []) {
    const subject = item.subject ?? ''
    // Scores of a subject that the new row has no place for are dropped.
    if (Object.hasOwn(row.scores, subject)) row.scores[subject] = storedCell(item)
  }
  return row
}
