import type { ScoreSetting } from '@/api/smartGrading/smartHomework'

export type Verdict = 'correct' | 'incorrect' | 'partial' | 'unanswered'

/** One question of a pupil's sheet. Everything that is said about a sheet is computed from these. */
export interface GradedQuestion {
  /** Counted from 1. */
  number: number
  verdict: Verdict
  /** By the reference answer. */
  maxScore: number
}

const questionCount = 10

/** This service can't read homework: a fixed rule decides what each pupil got wrong. */
export const gradeQuestions = (position: number): GradedQuestion[] =>
  Array.from({ length: questionCount }, (_, index) => ({
    number: index + 1,
    verdict: verdictOf((position * 5 + index * 3) % 13),
    maxScore: index < questionCount / 2 ? 8 : 12,
  }))

function verdictOf(draw: number): Verdict {
  if (draw === 4) return 'incorrect'
  if (draw === 7) return 'partial'
  return draw === 10 ? 'unanswered' : 'correct'
}

const shares: Record<Verdict, number> = { correct: 1, partial: 0.5, incorrect: 0, unanswered: 0 }

/** What one question counts under the homework's score setting; undefined: nothing is counted. */
export function pointsOf({ verdict, maxScore }: GradedQuestion, setting: ScoreSetting) {
  if (setting === 'NO_SCORE') return undefined
  const full = { HUNDRED_SCORE: 100 / questionCount, PER_BLANK_SCORE: 1, REFERENCE_SCORE: maxScore }
  return { score: full[setting] * shares[verdict], maxScore: full[setting] }
}

export function totalOf(questions: GradedQuestion[], setting: ScoreSetting) {
  const points = questions.flatMap((question) => pointsOf(question, setting) ?? [])
  if (!points.length) return undefined
  return {
    score: points.reduce((sum, { score }) => sum + score, 0),
    max_score: points.reduce((sum, { maxScore }) => sum + maxScore, 0),
  }
}

export const isAllRight = (questions: GradedQuestion[]) =>
  questions.every(({ verdict }) => verdict === 'correct')
