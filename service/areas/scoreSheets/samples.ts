/*
 * Fills the service with exams to look at: a midterm that parents have partly read, a unit test
 * with guests, earlier exams to compare with and a table for the next photo. addExam stores a
 * sheet, fillIn then adds a record for each pupil of its class, and only after that can remarks
 * and readings be laid on top. The contexts from daysAgo place each step at its own time in the
 * past.
 */
import { day } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import type { Context } from '@service/core/service'
import { pupilsOf, type SchoolClass } from '@service/school/classes'
import { givenTo, sampleClasses } from '@service/school/samples'
import { readScoresAsParent } from './family'
import { defaultStandard } from './figures'
import { photographedLists } from './importRoutes'
import {
  recordsOf,
  scoreRecords,
  scoreSheets,
  type SheetDetails,
  type SheetHomework,
  type StoredSubject,
} from './sheets'

/**
 * setHours returns the changed time in milliseconds, not a Date, and counts in the time zone of
 * the process.
 */
const localMidnight = ({ clock }: Context, daysBefore: number) =>
  new Date(clock.now() - daysBefore * day).setHours(0, 0, 0, 0)

const subject = (name: string, fullScore = 100): StoredSubject => {
  const { levels, ...standard } = defaultStandard()
  // The minimums are taken as parts of 100: with a full score of 120, a minimum of 60 becomes 72.
  const scaled = levels.map(({ label, minScore }) => ({
    label,
    minScore: (minScore * fullScore) / 100,
  }))
  return { subject: name, scoreLevel: { ...standard, fullScore, levels: scaled } }
}

type Settings = Pick<SheetDetails, 'subjects'> & Partial<SheetDetails>

/** An exam of a class whose pupils all have a record yet without scores. */
function addExam(context: Context, schoolClass: SchoolClass, name: string, settings: Settings) {
  // Only the sheet is stored here; its records come from fillIn. `settings` is spread last, so a
  // value from the caller replaces the default as a whole.
  return scoreSheets.add(context, {
    ...givenTo(schoolClass),
    name,
    details: {
      isDraft: false,
      step: 4,
      examTime: localMidnight(context, 2),
      updateTime: '',
      requireSignature: false,
      levelScope: 'NONE',
      levelSubjects: [],
      statConfig: {
        showSubjectScore: true,
        showTotalScore: true,
        showClassRank: false,
        showSubjectAvg: true,
        showSubjectMax: false,
        showSubjectRank: false,
      },
      ...settings,
    },
  })
}

/**
 * Scores between 58 and 100 % that differ from pupil to pupil; every 13th is missing. `shift` makes
 * them differ from exam to exam.
 */
function fillIn({ state }: Context, sheet: SheetHomework, shift = 0) {
  const { subjects } = sheet.details
  pupilsOf(state, sheet.classId).forEach((pupil, row) =>
    scoreRecords(state).add({
      sheetId: sheet.id,
      pupilId: pupil.id,
      studentName: pupil.name,
      studentNo: pupil.studentNo,
      items: subjects.map(({ subject: name, scoreLevel }, column) => {
        // With shift 0, row 12 misses the first subject, row 7 the second (7 + 5) and row 2 the
        // third (2 + 10), so nobody misses two of them.
        const isAbsent = (row + column * 5 + shift) % 13 === 12
        const percent = 100 - ((row * 11 + column * 7 + shift * 5) % 43)
        // Rounds to half points: 61 % of 120 is 73.2, which gives 146.4, then 146 and at last 73.
        const score = Math.round((percent * scoreLevel.fullScore) / 50) / 2
        return { subject: name, score: isAbsent ? 0 : score, isAbsent, remark: '' }
      }),
    }),
  )
}

export const sampleScoreSheets = defineSample((context) => {
  const { sunflowers, poplars } = sampleClasses(context)

  const published = daysAgo(context, 4.4)
  const midterm = addExam(published, sunflowers, '期中考试成绩', {
    subjects: [subject('语文', 120), subject('数学'), subject('英语')],
    requireSignature: true,
  })
  fillIn(published, midterm)
  const records = recordsOf(context.state, midterm.id)
  records[0].items[0].remark = '作文有进步'
  // Two of three have read the scores, and one of these two has signed them.
  records.slice(0, 21).forEach(({ id }, index) => {
    if (index % 3 === 2) return
    // Readings run from 4 days ago towards now. Index 19 is the last, at 4 - 19/6 or about 0.83
    // days, so they all lie after the publication 4.4 days ago.
    readScoresAsParent(daysAgo(context, 4 - index / 6), id, index % 3 === 1)
  })

  const unit = addExam(daysAgo(context, 9.2), poplars, '第三单元测验', {
    subjects: [subject('语文'), subject('数学')],
    levelScope: 'ALL',
    levelSubjects: ['语文', '数学'],
  })
  fillIn(context, unit)
  // The teacher has typed in two guests, who are not on the roster.
  for (const studentName of ['旁听生一', '旁听生二']) {
    // Built anew for each guest, so that a correction for one does not reach the other.
    const items = unit.details.subjects.map((entry) => ({
      subject: entry.subject,
      score: 88,
      isAbsent: false,
      remark: '',
    }))
    scoreRecords(context.state).add({ sheetId: unit.id, studentName, studentNo: '', items })
  }

  // The names come from the roster so that readScoreTable finds the pupils. The empty cell of the
  // second one becomes an empty score, not an error.
  const [first, second, third] = pupilsOf(context.state, sunflowers.id)
  photographedLists(context.state).add({
    classId: sunflowers.id,
    table: [
      ['学生姓名', '数学', '语文'],
      [first.name, '96', '88.5'],
      [second.name, '79', ''],
      [third.name, '100', '91'],
    ],
  })

  // Earlier exams to compare with. One of them names a subject differently.
  const compared = [
    { name: '第一单元测验', daysBefore: 48, subjects: [subject('语文'), subject('数学')] },
    {
      name: '九月月考成绩',
      daysBefore: 32,
      subjects: [subject('语文', 120), subject('数学'), subject('外语')],
    },
  ].map(({ name, daysBefore, subjects }, index) => {
    const past = daysAgo(context, daysBefore)
    // Counted from `context`, not from `past`, which would go back twice. The exam lies one day
    // before its sheet: 49 days for the first.
    const examTime = localMidnight(context, daysBefore + 1)
    const sheet = addExam(past, sunflowers, name, { subjects, examTime })
    fillIn(past, sheet, index + 1)
    return sheet
  })
  return { midterm, unit, compared }
})
