import type { ScoreSetting } from '@/api/smartGrading/smartHomework'

export type Verdict = 'correct' | 'incorrect' | 'partial' | 'unanswered'

type QuestionType = 'single_choice' | 'multiple_choice' | 'fill_blank' | 'subjective'

/** One question of a pupil's sheet. Everything that is said about a sheet is computed from these. */
export interface GradedQuestion {
  /** Counted from 1. */
  number: number
  type: QuestionType
  verdict: Verdict
  /** By the reference answer. */
  maxScore: number
}

const types: QuestionType[] = [
  ...Array<QuestionType>(3).fill('single_choice'),
  'multiple_choice',
  ...Array<QuestionType>(4).fill('fill_blank'),
  ...Array<QuestionType>(2).fill('subjective'),
]
const questionCount = types.length

/** This service can't read homework: a fixed rule decides what each pupil got wrong. */
export const gradeQuestions = (position: number): GradedQuestion[] =>
  types.map((type, index) => ({
    number: index + 1,
    type,
    verdict: verdictOf((position * 5 + index * 3) % 13, type),
    maxScore: index < questionCount / 2 ? 8 : 12,
  }))

function verdictOf(draw: number, type: QuestionType): Verdict {
  if (draw === 4) return 'incorrect'
  if (draw === 7) return type === 'single_choice' ? 'incorrect' : 'partial'
  return draw === 10 ? 'unanswered' : 'correct'
}

const sampleAnswers: Record<Verdict, string> = {
  correct: '（示例）答案正确',
  partial: '（示例）只答出一部分',
  incorrect: '（示例）答案有误',
  unanswered: '',
}
const sampleChoices: Record<Verdict, string> = {
  correct: 'A,C',
  partial: 'A',
  incorrect: 'BD',
  unanswered: '',
}

/** What the pupil is said to have written. */
export function writtenAnswer({ number, type, verdict }: GradedQuestion): string {
  if (type === 'multiple_choice') return sampleChoices[verdict]
  if (type !== 'single_choice' || verdict === 'unanswered') return sampleAnswers[verdict]
  return 'ABCD'[(number + Number(verdict === 'correct')) % 4]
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

export const correctRateOf = (questions: GradedQuestion[]) =>
  questions.filter(({ verdict }) => verdict === 'correct').length / questions.length
