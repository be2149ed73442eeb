import type { AnswerImage } from '@/api/essays/essays'
import type { StatConfig } from '@/api/scores/sheets'
import { examDayOf } from './examDay'
import { defaultStandard, type LevelForm } from './levels'
import { generateLocalId } from '@/utils/lists/localId'
import { scoreOf, settleCell, type ScoreCell } from './scoreCells'

/** A score sheet while the teacher prepares or edits it. */
export interface SheetForm {
  classId: string
  className: string
  /** Null until the service has saved it. */
  sheetId: string | null
  /** The pupil whom a preview shows. */
  firstRecordId: string | null
  step: number
  name: string
  /** 2026年03月05日 */
  examDay: string
  subjects: SubjectForm[]
  rows: ScoreRow[]
  /** Of a paper list, until its scores have been read. */
  photos: AnswerImage[]
  /** How the scores were last brought in; missing for a sheet that was loaded. */
  importMethod?: 'excel' | 'camera' | 'manual'
  /** The ids of the pupils in the import, until those who are missing there have been offered. */
  imported?: Array<string | null>
  /** What parents see. */
  visible: StatConfig
  requireSignature: boolean
  /** The draft that this phone last saved or loaded. */
  saved?: Pick<SheetForm, 'classId' | 'sheetId'>
}

export interface SubjectForm {
  name: string
  standard: LevelForm
  /** Parents see a level instead of the score. */
  showsLevel: boolean
  /** The teacher sets the standard herself. */
  isCustom: boolean
}

/** A pupil's scores. Its cells have exactly the names of the sheet's subjects. */
export interface ScoreRow {
  /** Tells the rows apart on this phone: pupils who were typed in have no id. */
  key: string
  /**
   * The pupil on the roster, which shows this one as added whatever happens to the name. Null for a
   * pupil who is not known there. Whose scores these are says `pupilIdOf`.
   */
  studentId: string | null
  /** The class whose roster that is. */
  classId: string
  name: string
  originalName: string
  studentNo: string
  scores: Record<string, ScoreCell>
}

export const defaultName = '考试成绩'

export const newSubject = (name: string): SubjectForm => ({
  name,
  standard: defaultStandard(),
  showsLevel: false,
  isCustom: false,
})

export const newSheetForm = (): SheetForm => ({
  classId: '',
  className: '',
  sheetId: null,
  firstRecordId: null,
  step: 1,
  name: defaultName,
  examDay: examDayOf(),
  subjects: [newSubject('语文'), newSubject('数学')],
  rows: [],
  photos: [],
  visible: {
    showSubjectScore: true,
    showTotalScore: true,
    showClassRank: false,
    showSubjectAvg: false,
    showSubjectMax: false,
    showSubjectRank: false,
  },
  requireSignature: false,
})

/** What is lost with the form. The class and the subjects are chosen again with a few taps. */
export const workOf = ({ photos, rows, subjects, name }: SheetForm) =>
  (photos.length || rows.length) && [photos, rows, subjects, name]

type RowPupil = Pick<ScoreRow, 'studentId' | 'name' | 'studentNo'>

export const newRow = (
  pupil: RowPupil,
  { classId, subjects }: Pick<SheetForm, 'classId' | 'subjects'>,
): ScoreRow => ({
  ...pupil,
  key: generateLocalId(),
  classId,
  originalName: pupil.name,
  scores: blankCells(subjects),
})

const blankCells = (subjects: SubjectForm[]): ScoreRow['scores'] =>
  Object.fromEntries(subjects.map(({ name }) => [name, null]))

/** After the subjects have changed. */
export function fitCells({ subjects, rows }: SheetForm) {
  for (const row of rows) {
    const blank = blankCells(subjects)
    const cells = Object.entries(row.scores).filter(([name]) => Object.hasOwn(blank, name))
    row.scores = { ...blank, ...Object.fromEntries(cells) }
  }
}

const statisticsColumns = ['平均分', '最高分', '总分', '排名']

/** Why a further subject can't have this name; undefined when it can. */
export function refusedName(subjects: string[], name: string): string | undefined {
  if (statisticsColumns.includes(name)) return '该名称为统计列名称，不支持使用'
  if (subjects.includes(name)) return '该学科已存在'
  return undefined
}

export function addSubject({ subjects, rows }: SheetForm, name: string) {
  subjects.push(newSubject(name))
  for (const { scores } of rows) scores[name] = null
}

export function renameSubject({ subjects, rows }: SheetForm, from: string, to: string) {
  const subject = subjects.find(({ name }) => name === from)
  if (!subject || from === to) return
  subject.name = to
  for (const { scores } of rows) {
    scores[to] = scores[from]
    delete scores[from]
  }
}

export function removeSubject(form: SheetForm, name: string) {
  form.subjects = form.subjects.filter((subject) => subject.name !== name)
  for (const { scores } of form.rows) delete scores[name]
}

export const missesScores = ({ scores }: ScoreRow, subjects: SubjectForm[]) =>
  subjects.some(({ name }) => scoreOf(scores[name]) === undefined)

export const hasScores = ({ scores }: ScoreRow) =>
  Object.values(scores).some((cell) => scoreOf(cell) !== undefined)

/** Ends the editing of a row. */
export function settleRow(row: ScoreRow) {
  row.name = row.name.trim()
  for (const name in row.scores) row.scores[name] = settleCell(row.scores[name])
}
