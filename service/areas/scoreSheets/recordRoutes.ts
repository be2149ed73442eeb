/*
 * Serves the single records of a sheet: who has read them, one pupil's report, corrected scores
 * and how many parents a reminder reaches. A route first resolves the sheet and then looks for
 * records only inside it. Totals, levels and ranks are worked out from the stored items at each
 * request, so a saved correction shows in the next report without a further step.
 */
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { parentsOf } from '@service/areas/classes/parents'
import { route, type TeacherCall } from '@service/school/route'
import { readScores } from './bodies'
import { figuresOf, levelOf, rankOf, scoresIn, totalLevelOf, totalOf, totalsOf } from './figures'
import {
  classNameOf,
  findSheet,
  headerOf,
  recordsOf,
  type ScoreRecord,
  type SheetHomework,
} from './sheets'

const path = '/user/private-score/sheet/:id'

/**
 * viewTime alone decides; a signature does not change the status.
 */
const statusOf = ({ viewTime }: ScoreRecord): 'VIEWED' | 'PUBLISHED' =>
  viewTime ? 'VIEWED' : 'PUBLISHED'

/** Each pupil's scores, and whether the parents have read them. */
export const recordRoutes = [
  /** Nobody is asked to read a draft. */
  route('POST', `${path}/record/list`, (call) => {
    const sheet = findSheet(call, call.params.id)
    if (sheet.details.isDraft) return []
    return recordsOf(call.state, sheet.id)
      .filter((record) => statusOf(record) === call.body.status)
      .map((record) => readStateOf(call, record))
  }),

  route('GET', `${path}/record/:recordId`, (call) => {
    const sheet = findSheet(call, call.params.id)
    const record = findRecord(call, sheet, call.params.recordId)
    return {
      sheetVO: headerOf(sheet),
      className: classNameOf(call, sheet),
      ...reportOf(call, sheet, record),
    }
  }),

  route('POST', `${path}/record/:recordId/save`, (call) => {
    const sheet = findSheet(call, call.params.id)
    const record = findRecord(call, sheet, call.params.recordId)
    const scores = readScores(call.body.items)
    // The stored items lead: a subject that was sent but is not stored is dropped, one that was
    // not sent keeps its score, and the order stays.
    record.items = record.items.map((item) => ({
      ...item,
      ...scores.find(({ subject }) => subject === item.subject),
    }))
    return true
  }),

  /** Only parents who are bound to their child can be reached. */
  route('POST', `${path}/remind`, (call) => {
    const sheet = findSheet(call, call.params.id)
    const unread = recordsOf(call.state, sheet.id).filter(({ viewTime }) => !viewTime)
    // A typed-in guest has no pupilId and is skipped. With five unread records, two of them
    // reachable, the answer is 2 and 3.
    const reached = unread.filter(
      ({ pupilId }) => pupilId && parentsOf(call.state, pupilId).length > 0,
    )
    return { successCount: reached.length, skipCount: unread.length - reached.length }
  }),
]

function findRecord({ state }: TeacherCall, sheet: SheetHomework, id: string): ScoreRecord {
  // Searching only this sheet's records means that an id from another sheet is refused, even if it
  // exists.
  const record = recordsOf(state, sheet.id).find((other) => other.id === text(id))
  if (!record) throw new Refusal(1002, '该学生的成绩不存在或已被删除')
  return record
}

const readStateOf = ({ urlOf }: TeacherCall, record: ScoreRecord) => ({
  id: record.id,
  studentId: record.pupilId ?? null,
  studentName: record.studentName,
  studentNo: record.studentNo,
  status: statusOf(record),
  viewTime: record.viewTime ?? null,
  signatureUrl: record.signature && urlOf(record.signature.url),
  signatureTime: record.signature?.time,
})

function reportOf(call: TeacherCall, sheet: SheetHomework, record: ScoreRecord) {
  const { subjects, levelScope, levelSubjects } = sheet.details
  const records = recordsOf(call.state, sheet.id)
  // Undefined stands for no total. A total of 0 is a real one and still gets a rank, which is why
  // the rank below compares with undefined.
  const total = totalOf(record)
  return {
    recordVO: {
      ...readStateOf(call, record),
      totalScore: total ?? null,
      totalLevel: levelScope === 'ALL' ? totalLevelOf(record, subjects) : null,
      classRank: total === undefined ? null : rankOf(total, totalsOf(records)),
    },
    items: record.items.map(({ subject, score, isAbsent, remark }, index) => {
      const scores = scoresIn(records, subject)
      // May be missing when a subject has no scores; average and maximum then go out as null.
      const figures = figuresOf(scores)
      const standard = subjects.find((other) => other.subject === subject)?.scoreLevel
      // levelSubjects decides on the level of each subject, while levelScope above decides only on
      // that of the total.
      const isLevel = !isAbsent && levelSubjects.includes(subject)
      return {
        id: `${record.id}-${index}`,
        subject,
        score,
        isAbsent,
        remark,
        level: isLevel && standard ? levelOf(standard, score) : null,
        avgScore: figures?.average ?? null,
        maxScore: figures?.highest ?? null,
        subjectRank: isAbsent ? null : rankOf(score, scores),
      }
    }),
  }
}
