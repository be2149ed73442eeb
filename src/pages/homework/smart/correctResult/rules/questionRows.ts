/*
 * Turns the verdict on a question into the texts of a table row. toQuestionRow takes the label and
 * tone from verdictLook and the points from scorePair, and puts '--' where there is nothing to
 * show.
 */
import type { QuestionVerdict } from '@/api/smartGrading/smartResults'
import type { Picture } from '@/api/smartGrading/smartWorks'
import { verdictLook, type Tone } from '@/pages/homework/smart/verdicts'

/** A line of the table of questions. */
export interface QuestionRow {
  number: string
  verdict: string
  tone: Tone
  score: string
  answer: string
  pictures: Picture[]
}

type Points = number | string | null | undefined

/** "3.1/5"; "4" where no full score is known. */
export function scorePair(score: Points, maxScore: Points): string {
  if (isMissing(score)) return '--'
  return isMissing(maxScore)
    ? withOneDecimal(score)
    : [score, maxScore].map(withOneDecimal).join('/')
}

/**
 * Needed before Number, which would turn null and '' into 0. A real 0 is not missing and gives
 * "0/5".
 */
const isMissing = (points: Points) => points === undefined || points === null || points === ''

function withOneDecimal(points: Points): string {
  // 3.14 becomes 31.4, then 31, then 3.1. Text that is no number gives NaN and so '--'.
  const value = Math.round(Number(points) * 10) / 10
  return Number.isFinite(value) ? String(value) : '--'
}

/**
 * Both questionIndex and index count from 0. A questionIndex of 0 is kept by ?? and gives "1".
 */
export function toQuestionRow(question: QuestionVerdict, index: number): QuestionRow {
  const { displayQuestionNo, questionIndex, score, maxScore, studentAnswer } = question
  const [verdict, tone] = verdictLook(question.verdict)
  return {
    number: displayQuestionNo || String((questionIndex ?? index) + 1),
    verdict,
    tone,
    score: scorePair(score, maxScore),
    answer: String(studentAnswer ?? '') || '--',
    pictures: question.answerImages ?? [],
  }
}
