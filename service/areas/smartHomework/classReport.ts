/*
 * Computes how a class did in a homework and keeps the result as a snapshot. `makeReport` stores
 * what `summarize` returns as text, with pictures cut from the reference answer; `reportOf` reads
 * it back and compares it with a fresh summary to tell whether it is outdated. The rates and
 * questions come from graded works alone, while the submission counts and the score list look at
 * the whole class.
 */
import type { QuestionAnalysis, ReportBody } from '@/api/smartGrading/classReport'
import type { AnswerSource } from '@/api/smartGrading/referenceAnswers'
import { localTime } from '@service/core/clock'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { submissionCounts } from '@service/school/homework/cards'
import { resultsOf, scoreListOf, toPupil, type PupilResult } from './classResults'
import { answerOf, type SmartDetails } from './homework'
import { pointsOf, writtenAnswer } from './questions'
import { smartWorks } from './records'
import { cutQuestions } from './sheetPictures'

/** How a class did, as of the time when the report was made. */
interface ClassReport {
  homeworkId: string
  generatedAt: string
  /** A `Summary` as text: a later change shows by comparing, and doesn't change it. */
  summary: string
  /** For each question, the address of its part of the reference answer. */
  pictures: string[]
}

const classReports = defineTable<ClassReport>({ belongsTo: { homeworkId: allHomework } })

/** The report as it was last made. The first is made by itself once somebody's work is graded. */
export function reportOf(context: Context, homework: Homework<SmartDetails>) {
  const { state } = context
  // Reading can write: without a stored report, one is made and kept here.
  const report = classReports(state).get(homework.id) ?? makeReport(context, homework)
  if (!report) return undefined
  const { generatedAt, summary, pictures } = report
  // The whole text is compared, so a new submission or a renamed pupil is enough to make the
  // report outdated. The pictures aren't part of the text, so a change of the reference answer
  // alone doesn't show.
  const isOutdated = summary !== JSON.stringify(summarize(state, homework))
  return { generatedAt, pictures, isOutdated, ...(JSON.parse(summary) as Summary) }
}

/** Undefined while nobody's work is graded. */
export function makeReport({ state, clock }: Context, homework: Homework<SmartDetails>) {
  const summary = summarize(state, homework)
  // The questions are taken from the first graded pupil, so without graded works there are none.
  if (!summary.body.questions.length) return undefined
  // Stored under the id of the homework, so a new report replaces the last one.
  return classReports(state).set(homework.id, {
    homeworkId: homework.id,
    generatedAt: localTime(clock.now()),
    summary: JSON.stringify(summary),
    pictures: answerPictures(state, homework, summary.body.questions.length),
  })
}

function answerPictures(state: State, homework: Homework<SmartDetails>, count: number): string[] {
  const content = answerOf(state, homework)?.contentJson
  // The content may be JSON text, an object or missing; all three end up as an object here.
  const { source } = (typeof content === 'string' ? JSON.parse(content) : (content ?? {})) as {
    source?: AnswerSource | null
  }
  // Merged pages go first. An empty list counts as missing, hence the test of `length`.
  const pages = [source?.mergeFiles, source?.answerFiles].find((files) => files?.length)
  return pages ? cutQuestions(state, pages, count) : []
}

type Summary = ReturnType<typeof summarize>

/**
 * Must return the same text for the same state. A time or a random value in here would make every
 * report outdated at once.
 */
function summarize(state: State, homework: Homework) {
  const results = resultsOf(state, homework)
  const { submitNum, totalNum } = submissionCounts(state, homework, smartWorks)
  // Pupils without a full score, or with one of 0, are left out; otherwise they would count as a
  // rate of 0 and pull the average down.
  const scored = results.filter(({ maxScore }) => maxScore)
  const scoreRate = ({ score = 0, maxScore = 1 }: PupilResult) => score / maxScore
  // The class's `scoreRate` is the average of the pupils' rates: 8 of 10 and 45 of 50 give (0.8 +
  // 0.9) / 2 = 0.85, not 53 / 60.
  const body = {
    homeworkId: homework.id,
    assignedStudentCount: totalNum,
    submittedStudentCount: submitNum,
    fullScore: scored[0]?.maxScore,
    scoreRate: average(scored.map(scoreRate)),
    correctRate: average(results.map(({ correctRate }) => correctRate)),
    statistics: {
      distributionStudentCount: results.length,
      scoreRateDistribution: tiersOf(scored, scoreRate),
      correctRateDistribution: tiersOf(results, ({ correctRate }) => correctRate),
    },
    questions: (results[0]?.questions ?? []).map((_, index) => analyse(results, index)),
  } satisfies ReportBody
  return { isScored: scored.length > 0, body, scores: scoreListOf(state, homework) }
}

/**
 * Null for an empty list, where a division would give NaN.
 */
const average = (values: number[]) =>
  values.length ? values.reduce((sum, value) => sum + value, 0) / values.length : null

const levels = [
  { level: '优秀', minRate: 0.85, maxRate: 1 },
  { level: '良好', minRate: 0.7, maxRate: 0.85 },
  { level: '合格', minRate: 0.6, maxRate: 0.7 },
  { level: '待提高', minRate: 0, maxRate: 0.6 },
]

const tiersOf = (results: PupilResult[], rateOf: (result: PupilResult) => number) =>
  levels.map((tier) => {
    // The lower bound belongs to the tier and the upper one doesn't: 0.85 is in the first tier,
    // not the second. The first has no upper limit, or a rate of exactly 1 would be in no tier.
    const isIn = (rate: number) =>
      rate >= tier.minRate && (rate < tier.maxRate || tier.maxRate === 1)
    const students = results
      .map((result) => ({ ...toPupil(result.pupil), rate: rateOf(result) }))
      .filter(({ rate }) => isIn(rate))
    return { ...tier, count: students.length, students }
  })

/**
 * Needs at least one result, and the same questions in the same order for each pupil, because
 * `index` is used on all of them and the first pupil's question gives number and type.
 */
function analyse(results: PupilResult[], index: number): QuestionAnalysis {
  const answers = results.map(({ pupil, answerId, questions }) => ({
    ...toPupil(pupil),
    answerId,
    studentAnswer: writtenAnswer(questions[index]),
    verdict: questions[index].verdict,
  }))
  const { number, type } = results[0].questions[index]
  const points = results.map(({ questions, scoreSetting }) =>
    pointsOf(questions[index], scoreSetting),
  )
  // A question without points for a pupil adds 0 to both totals.
  const total = (name: 'score' | 'maxScore') =>
    points.reduce((sum, scored) => sum + (scored?.[name] ?? 0), 0)
  // Without any points to reach, the three score figures are null, which also avoids dividing by
  // 0.
  const isScored = total('maxScore') > 0
  // Only full marks count for `correctRate`: two correct, one partial and one unanswered give 2 /
  // 4 = 0.5.
  return {
    aggregateQuestionId: `question-${number}`,
    displayQuestionNo: String(number),
    questionType: type,
    correctRate: answers.filter(({ verdict }) => verdict === 'correct').length / answers.length,
    scoreRate: isScored ? total('score') / total('maxScore') : null,
    totalScore: isScored ? total('score') : null,
    totalMaxScore: isScored ? total('maxScore') : null,
    matchedStudentCount: answers.length,
    optionDistribution: type.endsWith('choice') ? optionsOf(answers) : [],
    studentResults: answers,
  }
}

/** Options that nobody chose are left out. */
function optionsOf(answers: Array<{ studentAnswer: string; verdict: string }>) {
  // Blank answers don't count in the shares, though they do in the question's own `correctRate`.
  const answered = answers.filter(({ studentAnswer }) => studentAnswer)
  return [...'ABCD'].flatMap((option) => {
    // An answer with several letters counts for each of them, so shares can add up to more than 1:
    // with A, AC, C and a blank, A and C each have 2 / 3.
    const chosenBy = answered.filter(({ studentAnswer }) => studentAnswer.includes(option))
    const correct = chosenBy.filter(({ verdict }) => verdict === 'correct').length
    if (!chosenBy.length) return []
    return {
      option,
      selectedStudentCount: chosenBy.length,
      selectedRate: chosenBy.length / answered.length,
      correctRate: correct / chosenBy.length,
    }
  })
}
