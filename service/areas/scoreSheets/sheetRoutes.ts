/*
 * Carries a score sheet from draft to published sheet. Saving a draft creates or overwrites it,
 * publishing clears its draft flag, and editing then changes settings and table together. Settings
 * are read by readSettings and kept on the sheet, while the table goes through readTable and
 * replaceRecords into records of its own. The routes that take an existing sheet resolve it
 * through findSheet first.
 */
import { localTime } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { findClass } from '@service/school/classes'
import { route, type TeacherCall } from '@service/school/route'
import { readSettings, readTable, replaceRecords } from './bodies'
import { exportScores } from './exportScores'
import {
  classNameOf,
  findSheet,
  headerOf,
  recordsOf,
  scoreSheets,
  sheetCard,
  type SheetHomework,
} from './sheets'

const path = '/user/private-score/sheet'

/** An exam's score sheet from its first draft on. */
export const sheetRoutes = [
  route('POST', `${path}/page`, (call) => {
    // Being visible is not enough for this list: a sheet must also be the teacher's own and
    // published.
    const own = scoreSheets
      .visibleTo(call)
      .filter(({ creatorId, details }) => creatorId === call.teacher.id && !details.isDraft)
    const { records, ...page } = pageOf(own.sort(latestFirst), call.body)
    return {
      ...page,
      records: records.map((sheet) => ({
        ...sheetCard(call.state, sheet),
        subjects: sheet.details.subjects.map(({ subject }) => subject),
      })),
    }
  }),

  route('GET', `${path}/:id`, (call) => {
    const sheet = findSheet(call, call.params.id)
    // `sort` is the place of a subject in the stored array. A subject without a rule of its own
    // gets null.
    return {
      sheetVO: headerOf(sheet),
      className: classNameOf(call, sheet),
      subjects: sheet.details.subjects.map(({ subject, scoreLevel }, sort) => ({
        subject,
        fullScore: scoreLevel.fullScore,
        sort,
        scoreLevel: { ...scoreLevel, subjectName: subject },
        analysisRule: sheet.details.analysisRules?.[subject] ?? null,
      })),
      records: recordsOf(call.state, sheet.id).map((record) => ({
        id: record.id,
        studentId: record.pupilId ?? null,
        studentName: record.studentName,
        studentNo: record.studentNo,
        items: record.items,
      })),
    }
  }),

  /** The newest one. */
  route('GET', `${path}/hasDraft/:classId`, (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const drafts = scoreSheets
      .visibleTo(call)
      .filter((sheet) => sheet.classId === classId && sheet.details.isDraft)
      .filter(({ creatorId }) => creatorId === call.teacher.id)
    return drafts.sort(latestFirst).at(0)?.id ?? null
  }),

  route('POST', `${path}/draft/save`, (call) => {
    const { body } = call
    // Both parts are read before a sheet is looked up or added, so a body that is refused leaves
    // no new or half-changed sheet.
    const { name, details } = readSettings(call, body)
    const records = readTable(body.records)
    // A step that is missing, 0 or no number becomes 1.
    const draft = { ...details, isDraft: true, step: Number(body.step) || 1 }
    const sheet = body.sheetId
      ? findSheet(call, text(body.sheetId))
      : scoreSheets.add(call, {
          classId: findClass(call, text(body.classId)).id,
          creatorId: call.teacher.id,
          name,
          details: draft,
        })
    // Must come before the assignment below, which would turn a published sheet back into a draft.
    if (!sheet.details.isDraft) throw new Refusal(400, '成绩单已发布，不能再保存为草稿')
    Object.assign(sheet, { name, details: draft })
    if (body.classId) sheet.classId = findClass(call, text(body.classId)).id
    replaceRecords(call, sheet, records)
    return { sheetId: sheet.id, recordId: recordsOf(call.state, sheet.id).at(0)?.id ?? null }
  }),

  /** A second time, it changes the settings only. */
  route('POST', `${path}/:id/publish`, (call) => {
    const sheet = findSheet(call, call.params.id)
    // Counts the records already stored, not those in the body, so a draft has to be saved before
    // it is published.
    if (!recordsOf(call.state, sheet.id).length) throw new Refusal(400, '成绩单没有学生')
    // Must run while isDraft is still set, as applySettings clears it. The sheet is thus dated by
    // its first publication, and a second one leaves the time alone.
    if (sheet.details.isDraft) sheet.createTime = localTime(call.clock.now())
    applySettings(call, sheet)
    return true
  }),

  route('POST', `${path}/:id/edit`, (call) => {
    const sheet = findSheet(call, call.params.id)
    if (sheet.details.isDraft) throw new Refusal(400, '成绩单还没有发布')
    // Read before the settings are applied, so a table that is refused leaves the sheet as it was.
    const records = readTable(call.body.records)
    applySettings(call, sheet)
    replaceRecords(call, sheet, records)
    return true
  }),

  route('GET', `${path}/:id/excel`, (call) => {
    // The answer does not hold the file, which turns up in the list of exports.
    exportScores(call, findSheet(call, call.params.id))
    return true
  }),
]

function applySettings(
  call: TeacherCall & { body: Parameters<typeof readSettings>[1] },
  sheet: SheetHomework,
) {
  const { name, details } = readSettings(call, call.body)
  // Merging keeps stored details that readSettings does not return, whereas saving a draft
  // replaces them all. isDraft stands last so that no earlier value can win over it.
  Object.assign(sheet, { name, details: { ...sheet.details, ...details, isDraft: false } })
}
