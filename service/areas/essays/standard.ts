import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'
import { labelOf } from '@service/school/dictionaries'
import { text } from '@service/core/http/fields'
import { Refusal, type TeacherCall } from '@service/core/http/router'
import { findQuestion } from '@service/areas/questions/records'

/** What essays are graded against. */
export interface Standard {
  /** None: the general standard of the grade. */
  question?: EssayQuestion
  /** Empty only with a question that has none. */
  grade: string
  /** The full score. None: the essays get no score. */
  score: number | null
}

export function readStandard(call: TeacherCall): Standard {
  const { body } = call
  const questionId = text(body.questionId)
  const question = questionId ? findQuestion(call, questionId) : undefined
  const grade = text(body.grade) || (question?.grade ?? '')
  const isMissing = !grade && !question
  if (isMissing || (grade && !labelOf('GradeEnum', grade))) throw new Refusal(400, '请选择年级')
  return { question, grade, score: checkFullScore(body.score) }
}

export function checkLanguage(value: unknown): EssayLanguage {
  if (value !== 'Chinese' && value !== 'English') throw new Refusal(400, '请选择作文语言')
  return value
}

export function checkFullScore(value: unknown): number | null {
  if (text(value) === '') return null
  const score = Number(value)
  if (Number.isInteger(score) && score >= 5 && score <= 150) return score
  throw new Refusal(400, '分数应为5~150之间的整数')
}
