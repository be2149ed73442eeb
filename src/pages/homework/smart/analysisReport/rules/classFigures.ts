/*
 * Works out the rates and the full score of a class from a report that may lack them. Each
 * function prefers a figure that was sent and falls back to sums over the questions or to averages
 * over the pupils in the tiers. Rates are fractions, not percentages, and null means that no
 * figure can be given.
 */
import { average, firstNumber, rounded, toNumber } from '@/components/classReport/figures'
import type { ClassFigures, Tier } from './readReport'

/* Figures of the whole class. What the service leaves out is computed; null: there is none. */

export function submissionRate(report: ClassFigures): number | null {
  const { assignedStudentCount = 0, submittedStudentCount = 0 } = report
  const assigned = toNumber(assignedStudentCount)
  // Avoids a division by zero. A rate that was sent is dropped as well when no pupil was assigned.
  if (!assigned) return null
  // 18 of 24 pupils give 0.75, unless a rate was sent.
  return firstNumber(report.submissionRate, toNumber(submittedStudentCount) / assigned)
}

export function fullScore(report: ClassFigures): number | null {
  const sent = firstNumber(
    report.fullScore,
    report.maxScore,
    report.homeworkFullScore,
    report.homeworkMaxScore,
    report.totalMaxScore,
    report.maxTotalScore,
  )
  // A sent score of 0 or less ends the search with null; the questions are not consulted then.
  if (sent !== null) return sent > 0 ? sent : null

  // A question's total covers all its matched pupils, so 200 points over 40 pupils make 5 for one.
  // Questions without a total or without pupils are left out.
  const ofQuestions = report.questions.flatMap((question) => {
    const total = firstNumber(question.totalMaxScore)
    const pupils = firstNumber(question.matchedStudentCount)
    return total !== null && pupils !== null && pupils > 0 ? total / pupils : []
  })
  const sum = rounded(sumOf(ofQuestions), 2)
  return sum > 0 ? sum : null
}

/**
 * The order sets the priority: sent rates, then points gained, then the average of the pupils'
 * rates.
 */
export const scoreRate = (report: ClassFigures) =>
  firstNumber(
    report.scoreRate,
    report.averageScoreRate,
    report.avgScoreRate,
    pointsGained(report),
    averageRate(report.scoreTiers),
  )

export const correctRate = (report: ClassFigures) =>
  firstNumber(
    report.correctRate,
    report.averageCorrectRate,
    report.avgCorrectRate,
    averageRate(report.correctTiers),
  )

/** The share of all points that the class has gained. */
function pointsGained({ questions }: ClassFigures): number | null {
  // A question counts only with both numbers, so that a missing score doesn't pass for zero. 30 of
  // 40 and 10 of 40 points give 40 / 80 = 0.5.
  const points = questions.flatMap(({ totalScore, totalMaxScore }) => {
    const [score, maxScore] = [firstNumber(totalScore), firstNumber(totalMaxScore)]
    return score !== null && maxScore !== null ? { score, maxScore } : []
  })
  const possible = sumOf(points.map(({ maxScore }) => maxScore))
  return possible > 0 ? sumOf(points.map(({ score }) => score)) / possible : null
}

/**
 * The tiers are flattened first, so each pupil has the same weight, however full the tier.
 */
const averageRate = (tiers: Tier[]) =>
  average(tiers.flatMap(({ students }) => students.map(({ rate }) => rate)))

/**
 * An empty list gives 0, which the callers' checks for more than 0 turn into null.
 */
const sumOf = (values: number[]) => values.reduce((sum, value) => sum + value, 0)
