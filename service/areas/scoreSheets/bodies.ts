/*
 * Reads what requests send about a score sheet and writes its table. Missing settings get
 * defaults, while bad subject names and scores are refused. The readers change nothing;
 * replaceRecords does, and it takes what readTable returns, so a refused score leaves the stored
 * table as it was. Records sent are paired with stored ones, so that an edit keeps ids, views,
 * signatures and remarks.
 */
import type { EditedRecord, LevelScope, SheetSettings, StatConfig } from '@/api/scores/sheets'
import type { Fields } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { localTime } from '@service/core/clock'
import { pupils } from '@service/school/classes'
import { defaultStandard } from './figures'
import {
  recordsOf,
  scoreRecords,
  type LevelStandard,
  type ScoreRecord,
  type SheetHomework,
  type StoredScore,
  type StoredSubject,
} from './sheets'

const levelScopes: LevelScope[] = ['NONE', 'PART', 'ALL']

/** What a draft, a publication and an edit all send. */
export function readSettings({ clock }: Context, body: Fields<SheetSettings>) {
  const subjects = listOf(body.subjects).map(readSubject)
  const names = subjects.map(({ subject }) => subject)
  // The names are trimmed by now, so '数学' and '数学 ' count as a repetition. They have to be unique
  // because scores and standards are found by them.
  if (!names.every(Boolean) || new Set(names).size < names.length) {
    throw new Refusal(400, '科目名称为空或重复')
  }
  const config = fieldsOf<StatConfig>(body.statConfig)
  // An examTime that is missing, 0 or no number becomes the present. The details don't include
  // analysisRules, which have a route of their own.
  return {
    name: text(body.name) || '考试成绩',
    details: {
      examTime: Number(body.examTime) || clock.now(),
      updateTime: localTime(clock.now()),
      subjects,
      requireSignature: body.requireSignature === true,
      levelScope: levelScopes.find((scope) => scope === body.levelScope) ?? 'NONE',
      levelSubjects: listOf(body.levelSubjects).map(text),
      statConfig: {
        showSubjectScore: config.showSubjectScore === true,
        showTotalScore: config.showTotalScore === true,
        showClassRank: config.showClassRank === true,
        showSubjectAvg: config.showSubjectAvg === true,
        showSubjectMax: config.showSubjectMax === true,
        showSubjectRank: config.showSubjectRank === true,
      },
    },
  }
}

function readSubject(value: unknown): StoredSubject {
  const { subject, scoreLevel } = fieldsOf<{ subject: string; scoreLevel: LevelStandard }>(value)
  const { fullScore, fullLabel, levels } = fieldsOf<LevelStandard>(scoreLevel)
  // Stands in for a missing full score or label, but not for levels: those are stored as sent, in
  // the same order, and levelOf takes the first one that a score reaches.
  const standard = defaultStandard()
  return {
    subject: text(subject).trim(),
    scoreLevel: {
      fullScore: Number(fullScore) || standard.fullScore,
      fullLabel: text(fullLabel) || standard.fullLabel,
      levels: listOf(levels).map((level) => {
        const { label, minScore } = fieldsOf<{ label: string; minScore: number }>(level)
        return { label: text(label), minScore: Number(minScore) || 0 }
      }),
    },
  }
}

/** Undefined for a remark that the request leaves out. */
type SentScore = Omit<StoredScore, 'remark'> & { remark?: string }

export const readScores = (items: unknown): SentScore[] =>
  listOf(items).map((item) => {
    const { subject, score, isAbsent, remark } = fieldsOf<StoredScore>(item)
    const number = Number(score)
    // Written as a negation so that NaN is refused too: a missing score fails even for an absent
    // pupil. 0 and 9999 themselves pass.
    if (!(number >= 0 && number <= 9999)) throw new Refusal(400, '成绩应在0到9999分之间')
    return {
      subject: text(subject),
      score: number,
      isAbsent: isAbsent === true,
      ...(typeof remark === 'string' && { remark }),
    }
  })

/** To be read before anything is changed: it may refuse a score. */
export const readTable = (records: unknown) =>
  listOf(records).map((record) => {
    const { studentId, studentName, studentNo, items } = fieldsOf<EditedRecord>(record)
    return {
      studentId: text(studentId),
      studentName: text(studentName),
      studentNo: text(studentNo),
      items: readScores(items),
    }
  })

/**
 * Replaces the table of a sheet. The request names no records, so pupils are found again by their
 * id, and else by name and number: what parents have read and signed stays with them.
 */
export function replaceRecords(
  { state }: Context,
  sheet: SheetHomework,
  records: ReturnType<typeof readTable>,
) {
  const stored = recordsOf(state, sheet.id)
  // Pupils who already have a record on this sheet, whatever class they are in now.
  const owners = new Set(stored.map(({ pupilId }) => pupilId))
  const sent = records.map(({ studentId, ...record }) => {
    const pupil = pupils(state).get(studentId)
    // An id that is unknown, or that belongs to another class and has no record here, is dropped:
    // the row stays, tied to no pupil.
    return {
      ...record,
      sheetId: sheet.id,
      // The parents of one who has changed class since keep his scores.
      ...(pupil &&
        (pupil.classId === sheet.classId || owners.has(pupil.id)) && { pupilId: pupil.id }),
    }
  })

  const left = new Set(stored)
  // Hands out a stored record at most once, so two rows never share an id or a signature.
  const take = (test: (record: ScoreRecord) => boolean) => {
    const found = [...left].find(test)
    if (found) left.delete(found)
    return found
  }
  // All rows with a pupil go first. Otherwise a row without an id could take, by the same name and
  // number, the record of a pupil who comes further down.
  const byPupil = sent.map(({ pupilId }) =>
    pupilId ? take((record) => record.pupilId === pupilId) : undefined,
  )
  // The rest are paired by name and number, unless both sides have a pupil: those are two people
  // of the same name. A row that has gained or lost its pupil still finds its record. The result
  // has the order of `sent`, which the loop below relies on.
  const matches = sent.map(
    ({ pupilId, studentName, studentNo }, index) =>
      byPupil[index] ??
      take(
        (record) =>
          record.studentName === studentName &&
          record.studentNo === studentNo &&
          !(record.pupilId && pupilId),
      ),
  )

  const table = scoreRecords(state)
  // Deleted and added again, they are in the order of the request.
  for (const { id } of stored) table.delete(id)
  sent.forEach((record, index) => {
    const match = matches[index]
    // Parents open a record by its id, so a matched one has to keep it. A new row starts unread
    // and unsigned.
    const id = match?.id ?? state.newId()
    const { viewTime, signature } = match ?? {}
    table.set(id, { ...record, id, viewTime, signature, items: withRemarks(record.items, match) })
  })
}

const withRemarks = (items: SentScore[], match?: ScoreRecord): StoredScore[] =>
  items.map((item) => {
    // Remarks follow the subject's name, so a renamed subject starts without one. An empty remark
    // counts as left out and keeps the earlier text.
    const earlier = match?.items.find(({ subject }) => subject === item.subject)
    return { ...item, remark: item.remark || earlier?.remark || '' }
  })
