/*
 * Analyses one subject of an exam and keeps the standards that its teacher sets for it. Figures,
 * rates and ranks are worked out from the records at each request; only the standards are stored,
 * in the sheet's details under the subject's name. The list of subjects hands out the ids by which
 * the other two routes find their subject again.
 */
import type { AnalysisRule, RateKey } from '@/api/scores/analysis'
import { fieldsOf } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { route, type TeacherCall } from '@service/school/route'
import { figuresOf, levelOf, rankOf, scoresIn } from './figures'
import { defaultRule, ratesOf, segmentsOf } from './rates'
import { findSheet, recordsOf, type SheetHomework, type StoredSubject } from './sheets'

const path = '/user/private-score/analysis'

/** One subject of an exam: figures, rates, segments and ranks. */
export const analysisRoutes = [
  route('GET', `${path}/subject/list/:sheetId`, (call) => {
    const sheet = findSheet(call, call.params.sheetId)
    return sheet.details.subjects.map((entry, sort) => ({
      id: subjectId(sheet, entry),
      subject: entry.subject,
      sort,
    }))
  }),

  route('GET', `${path}/sheet/:sheetId/:subjectId/analysis`, (call) => {
    const { sheet, entry } = findSubject(call, call.params)
    const { subject, scoreLevel } = entry
    const records = recordsOf(call.state, sheet.id)
    const scores = scoresIn(records, subject)
    const figures = figuresOf(scores)
    // Stored standards win over those derived from the full score. Their own fullScore may differ
    // from the sheet's, and the segments follow theirs.
    const rule = sheet.details.analysisRules?.[subject] ?? defaultRule(scoreLevel.fullScore)
    // In rankList an absent pupil sorts as Infinity and so goes last. Two of them give NaN, which
    // `|| 0` turns into a tie, so they keep the order of the table.
    return {
      subject,
      fullScore: scoreLevel.fullScore,
      analysisRule: rule,
      scoreStat: {
        averageScore: figures?.average ?? null,
        maxScore: figures?.highest ?? null,
        minScore: figures?.lowest ?? null,
        medianScore: figures?.median ?? null,
      },
      rateStat: ratesOf(scores, rule),
      scoreSegments: segmentsOf(scores, rule.fullScore),
      rankList: records
        .map((record) => {
          const item = record.items.find((other) => other.subject === subject)
          // A pupil without an item for this subject counts as absent too. A score of 0 is a
          // score, hence the comparisons with undefined below.
          const score = item?.isAbsent === false ? item.score : undefined
          return {
            studentId: record.pupilId ?? null,
            studentName: record.studentName,
            studentNo: record.studentNo,
            score: score ?? null,
            level: score === undefined ? null : levelOf(scoreLevel, score),
            rank: score === undefined ? null : rankOf(score, scores),
            absent: score === undefined,
          }
        })
        .sort((a, b) => (a.rank ?? Infinity) - (b.rank ?? Infinity) || 0),
    }
  }),

  route('POST', `${path}/update/analysis-rule/:sheetId/:subjectId`, (call) => {
    const { sheet, entry } = findSubject(call, call.params)
    const rule = readRule(call.body)
    // Replaces the standards of this subject and keeps those of the others.
    sheet.details.analysisRules = { ...sheet.details.analysisRules, [entry.subject]: rule }
    return true
  }),
]

/** Edits of the sheet send its subjects anew, without ids: a subject is known by its name. */
const subjectId = ({ id }: SheetHomework, { subject }: StoredSubject) => `${id}-${subject}`

/**
 * Builds the id of each subject and compares it whole, so a hyphen in a name does no harm, and an
 * id taken from another sheet is refused.
 */
function findSubject(call: TeacherCall, params: { sheetId: string; subjectId: string }) {
  const sheet = findSheet(call, params.sheetId)
  const entry = sheet.details.subjects.find((other) => subjectId(sheet, other) === params.subjectId)
  if (!entry) throw new Refusal(1002, '该学科不存在或已被删除')
  return { sheet, entry }
}

function readRule(body: unknown): AnalysisRule {
  const fields = fieldsOf<AnalysisRule>(body)
  // Number.isInteger converts nothing: '59', 59.5 and a missing value are refused, while 0 passes.
  const points = (value: unknown) => {
    if (!Number.isInteger(value) || Number(value) < 0) throw new Refusal(400, '四率标准有误')
    return Number(value)
  }
  const band = (key: RateKey) => {
    const { min, max } = fieldsOf<{ min: number; max: number }>(fields[key])
    return { min: points(min), max: points(max) }
  }
  return {
    fullScore: points(fields.fullScore),
    excellent: band('excellent'),
    good: band('good'),
    pass: band('pass'),
    low: band('low'),
  }
}
