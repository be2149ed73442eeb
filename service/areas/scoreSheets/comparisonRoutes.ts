/*
 * Compares exams of one class: lists its published sheets and their subjects, tells which sheets
 * lack a wanted subject, and follows each pupil's scores and ranks from exam to exam. The routes
 * that take chosen sheets get them from sheetsOf, which refuses drafts and sheets of other
 * classes. As sheets may name a subject differently, the validation lists the gaps, and the
 * comparison accepts a mapping that fills them.
 */
import type { CompareRequest } from '@/api/scores/comparison'
import { localDate } from '@service/core/clock'
import type { Fields } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { findClass } from '@service/school/classes'
import { route, type TeacherCall } from '@service/school/route'
import { rankOf, scoresIn } from './figures'
import {
  classNameOf,
  findSheet,
  recordsOf,
  scoreSheets,
  type ScoreRecord,
  type SheetHomework,
} from './sheets'

const path = '/user/private-score/analysis'

/** A class over several exams. */
export const comparisonRoutes = [
  /** The latest exam first. */
  route('GET', `${path}/sheetList/:classId`, (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    return scoreSheets
      .visibleTo(call)
      .filter((sheet) => sheet.classId === classId && !sheet.details.isDraft)
      .sort((a, b) => b.details.examTime - a.details.examTime)
      .map((sheet) => cardOf(call, sheet))
  }),

  /** Those that most of the sheets have come first. */
  route('POST', `${path}/subject/list`, (call) => {
    // A name is listed once for each sheet that has it. With sheets of 语文 and 数学, 数学, and 数学 and
    // 英语, 数学 counts 3 and comes first; the others tie at 1 and keep the order of appearance.
    const names = sheetsOf(call, call.body).flatMap(subjectsOf)
    const frequency = (name: string) => names.filter((other) => other === name).length
    return { subjects: [...new Set(names)].sort((a, b) => frequency(b) - frequency(a)) }
  }),

  route('POST', `${path}/compare/validate`, (call) => {
    const sheets = sheetsOf(call, call.body)
    // One entry for each pair of a wanted subject and a sheet without it, so a subject that two
    // sheets lack appears twice.
    const mappingRequired = listOf(call.body.subjects)
      .map(text)
      .flatMap((missingSubject) =>
        sheets
          .filter((sheet) => !subjectsOf(sheet).includes(missingSubject))
          .map((sheet) => ({
            sheetId: sheet.id,
            sheetName: sheet.name,
            missingSubject,
            availableColumns: subjectsOf(sheet),
          })),
      )
    return { canCompare: !mappingRequired.length, mappingRequired }
  }),

  route('POST', `${path}/compare`, (call) => {
    // From the oldest exam to the latest. The places in `scores` and `ranks` refer to this order,
    // so the cards and the exams below are both made from it.
    const sheets = sheetsOf(call, call.body).sort((a, b) => a.details.examTime - b.details.examTime)
    const subjects = listOf(call.body.subjects).map(text)
    const mapping = fieldsOf<CompareRequest['columnMapping']>(call.body.columnMapping)
    const sheetSequence = sheets.map((sheet) => cardOf(call, sheet))
    return {
      subjects,
      sheets: sheetSequence,
      trendData: subjects.map((subject) => {
        // The mapping leads from the subject to the sheet's id to the column there. An unmapped
        // sheet is searched for the subject's own name; if it has no such column, its places are
        // null.
        const columns = fieldsOf<Record<string, string>>(mapping[subject])
        const exams = sheets.map((sheet) => ({
          records: recordsOf(call.state, sheet.id),
          column: text(columns[sheet.id]) || subject,
        }))
        return { subject, sheetSequence, studentTrends: trendsOf(exams) }
      }),
    }
  }),
]

const subjectsOf = ({ details }: SheetHomework) => details.subjects.map(({ subject }) => subject)

const cardOf = (call: TeacherCall, sheet: SheetHomework) => ({
  id: sheet.id,
  sheetName: sheet.name,
  subjects: subjectsOf(sheet),
  className: classNameOf(call, sheet),
  examTime: localDate(sheet.details.examTime),
  createTime: sheet.createTime,
})

/** The published sheets that a request names, all of the class that it names. */
function sheetsOf(call: TeacherCall, body: Fields<{ classId: unknown; sheetIds: unknown }>) {
  const { id: classId } = findClass(call, text(body.classId))
  // The order of the request is kept. A single sheet that doesn't fit refuses the whole request.
  const sheets = listOf(body.sheetIds).map((id) => findSheet(call, text(id)))
  if (sheets.some((sheet) => sheet.classId !== classId || sheet.details.isDraft)) {
    throw new Refusal(400, '成绩单不属于该班级')
  }
  return sheets
}

interface Exam {
  records: ScoreRecord[]
  /** The subject's name on this sheet. */
  column: string
}

/** Each pupil's scores and ranks by the place of the exam; null for a pupil who wasn't there. */
function trendsOf(exams: Exam[]) {
  // Records without a pupil are taken for the same person when both name and number agree.
  const keyOf = ({ pupilId, studentName, studentNo }: ScoreRecord) =>
    pupilId ?? `${studentName} ${studentNo}`
  const all = exams.toReversed().flatMap(({ records }) => records)
  // A repeated key keeps the place of its first entry but the value of its last. The pupils are
  // therefore in the order of the latest exam, followed by those who are only in older ones, while
  // the name shown is the one from the oldest exam.
  const pupils = new Map(all.map((record) => [keyOf(record), record]))
  const results = exams.map(({ records, column }) => {
    const scores = scoresIn(records, column)
    return new Map(
      records.flatMap((record) => {
        const item = record.items.find(({ subject }) => subject === column)
        // Left out of the map, an absent pupil gets null below. `scores` doesn't contain him
        // either, so he doesn't count in the ranks of the others.
        if (!item || item.isAbsent) return []
        return [[keyOf(record), { score: item.score, rank: rankOf(item.score, scores) }]]
      }),
    )
  })
  return [...pupils].map(([key, { pupilId, studentName }]) => ({
    studentId: pupilId ?? null,
    studentName,
    scores: results.map((result) => result.get(key)?.score ?? null),
    ranks: results.map((result) => result.get(key)?.rank ?? null),
  }))
}
