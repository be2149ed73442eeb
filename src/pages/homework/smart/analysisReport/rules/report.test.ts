/*
 * Checks how a report of any accepted wrapping is read, and what the rules for classes and
 * questions make of it. The figures of a class are taken from the result of readReport, as those
 * rules expect its lists in place, whereas the question rules get bare questions. Most tables pair
 * a sent value with what is to be shown, and null or '--' stands for a figure that can't be known.
 */
import { describe, expect, it } from 'vitest'
import type { ReportReply } from '@/api/smartGrading/classReport'
import { correctRate, fullScore, scoreRate, submissionRate } from './classFigures'
import {
  averageScore,
  isChoiceQuestion,
  isScoreQuestion,
  optionRows,
  pupilsWhoChose,
  samplePictures,
} from './questions'
import { classNameOf, readReport, readScores } from './readReport'

/**
 * One pupil has a rate, one has null and one has none. The rate expected from them below is 0.5,
 * which is (1 + 0) / 2: null counts as 0 and the missing rate is left out.
 */
const tier = { level: '优秀', students: [{ rate: 1 }, { rate: null }, {}] }

it.each<[string, ReportReply | null, object]>([
  ['wrapped', { reportStatus: 'OUTDATED', report: { questions: [] } }, { status: 'OUTDATED' }],
  ['wrapped twice', { data: { status: 'A', aggregationReport: {} } }, { status: 'A' }],
  ['as the body itself', { questions: [{}] }, { status: 'READY', body: { questions: [{}] } }],
  [
    'without statistics of its own',
    { report: {}, statistics: { scoreRateDistribution: [tier] } },
    {
      body: { scoreTiers: [{ level: '优秀', count: 3 }], correctTiers: [] },
    },
  ],
  [
    'without a body',
    { reportStatus: 'NOT_GENERATED' },
    { status: 'NOT_GENERATED', body: undefined },
  ],
  ['as nothing', null, { status: '', generatedAt: '', isScored: false, body: undefined }],
])('reads a report that comes %s', (_, reply, expected) => {
  // toMatchObject compares just the named fields, but a body named as undefined must really be
  // undefined.
  expect(readReport(reply)).toMatchObject(expected)
})

it('finds the name of the class in the list or at a pupil', () => {
  const rows = [{ className: null }, { className: '3班' }, { className: '5班' }]
  expect(classNameOf(readScores({ rows }))).toBe('3班')
  expect(classNameOf(readScores({ className: '4班', rows }))).toBe('4班')
  expect(classNameOf(readScores({ rows: null }))).toBe('')
})

describe('the figures of a class', () => {
  const figuresOf = (body: ReportReply) => {
    // Wrapped in report, even {} is taken as a body, so the non-null assertion below holds in the
    // empty case too.
    const { body: report } = readReport({ report: body })
    return [submissionRate, fullScore, scoreRate, correctRate].map((figure) => figure(report!))
  }
  // The full score per pupil is 30 / 3 + 20 / 2 = 20, and the score rate (15 + 10) / (30 + 20) =
  // 0.5. The third question has no full score and must be left out: its 5 points would raise the
  // rate to 0.6.
  const questions = [
    { totalScore: 15, totalMaxScore: 30, matchedStudentCount: 3 },
    { totalScore: '10', totalMaxScore: 20, matchedStudentCount: 2 },
    { totalScore: 5, totalMaxScore: null, matchedStudentCount: 0 },
  ]
  const statistics = { scoreRateDistribution: [tier], correctRateDistribution: [tier] }

  // The figures stand in the order of figuresOf: submission rate, full score, score rate, correct
  // rate. With 0 pupils assigned, a sent rate of 1 still gives null. A full score of 0 gives null
  // and does not fall back to the 20 of the questions, while an average score rate of 0 is a real
  // figure and wins over their 0.5.
  it.each<[string, ReportReply, Array<number | null>]>([
    ['nothing', {}, [null, null, null, null]],
    ['nobody to hand in', { assignedStudentCount: 0, submissionRate: 1 }, [null, null, null, null]],
    ['counts', { assignedStudentCount: '40', submittedStudentCount: 10 }, [0.25, null, null, null]],
    ['questions', { questions }, [null, 20, 0.5, null]],
    ['only rates of pupils', { statistics }, [null, null, 0.5, 0.5]],
    ['a full score of 0', { fullScore: 0, questions }, [null, null, 0.5, null]],
    [
      'older names',
      { maxTotalScore: '100', avgScoreRate: 0, averageCorrectRate: 0.8, questions, statistics },
      [null, 100, 0, 0.8],
    ],
  ])('are read from %s', (_, body, figures) => expect(figuresOf(body)).toEqual(figures))
})

// A judge question is a choice only once it has options. A score rate of 0 makes a scored
// question, null does not.
it.each([
  [{ questionType: 'judge' }, false, false],
  [{ questionType: 'judge', optionDistribution: [{ option: '对' }] }, true, false],
  [{ questionType: 'choice', scoreRate: 0.5 }, true, true],
  [{ scoreRate: 0 }, false, true],
  [{ questionType: 'fill_blank', scoreRate: null }, false, false],
])('takes %j for a choice: %s, for a scored question: %s', (question, isChoice, isScored) => {
  expect([isChoiceQuestion(question), isScoreQuestion(question)]).toEqual([isChoice, isScored])
})

// Options are trimmed and put in capitals, so 'b' and 'B' are one and the later count, 2, wins. A
// right rate of 0.75 gives 0.25 wrong, but a wrong rate alone leaves the right one null. The empty
// option is dropped, and A, C and D appear although nobody sent them.
it('lists A to D first, then the other options, each with its latest figures', () => {
  const optionDistribution = [
    { option: ' e ', selectedCount: 0, wrongRate: 1 },
    { option: 'b', selectedCount: 1 },
    { option: 'B', selectedStudentCount: 2, selectedRate: 0.5, rightRate: 0.75 },
    { option: '' },
  ]
  expect(optionRows({ optionDistribution })).toMatchObject([
    { option: 'A', selectedCount: null, selectedRate: null, rates: null },
    { option: 'B', selectedCount: 2, rates: { correct: 0.75, incorrect: 0.25 } },
    { option: 'C' },
    { option: 'D' },
    { option: 'E', selectedCount: 0, rates: { correct: null, incorrect: 1 } },
  ])
})

it.each([
  [' a ', 'A'],
  ['AB', 'AB'],
  ['A，C', 'AC'],
  ['b、/d|', 'BD'],
  ['', ''],
  [null, ''],
])('counts the answer %j for the options %s', (studentAnswer, options) => {
  const question = { studentResults: [{ studentAnswer }] }
  const chosen = [...'ABCD'].filter((option) => pupilsWhoChose(question, option).length)
  expect(chosen.join('')).toBe(options)
})

// 17 / 4 = 4.25 becomes 4.3. 87 / 20 = 4.35 is stored slightly below that, so a plain toFixed(1)
// would give 4.3 where 4.4 is expected.
it('reads the average score and the sample pictures of a question', () => {
  expect(averageScore({ totalScore: 17, matchedStudentCount: 4 })).toBe('4.3')
  expect(averageScore({ totalScore: 87, matchedStudentCount: 20 })).toBe('4.4')
  expect(averageScore({ totalScore: 17, matchedStudentCount: 0 })).toBe('--')
  expect(averageScore({ matchedStudentCount: 4 })).toBe('--')
  expect(averageScore({ totalScore: null, matchedStudentCount: 4 })).toBe('--')
  // An empty url gives way to imgUrl, and entries without an address are dropped.
  const questionImages = ['a', { url: '', imgUrl: 'b' }, null, '', {}]
  expect(samplePictures({ questionImages })).toEqual(['a', 'b'])
})
