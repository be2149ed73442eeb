import type { EssayBatch } from '@/api/essays/essays'
import type { EssayQuestion } from '@/api/questions/questions'
import { findQuestion } from '@service/areas/questions/records'
import { checkFullScore } from '@service/areas/questions/validation'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { labelOf } from '@service/school/dictionaries'
import type { TeacherCall } from '@service/school/route'

/** What essays are graded against. */
export interface Standard {
  /** None: the general standard of the grade. */
  question?: EssayQuestion
  /** Empty only with a question that has none. */
  grade: string
  /** The full score. None: the essays get no score. */
  score: number | null
}

export function readStandard(
  call: TeacherCall & WithBody<Pick<EssayBatch, 'questionId' | 'grade' | 'score'>>,
): Standard {
  const { body } = call
  const questionId = text(body.questionId)
  const question = questionId ? findQuestion(call, questionId) : undefined
  const grade = text(body.grade) || (question?.grade ?? '')
  const isMissing = !grade && !question
  if (isMissing || (grade && !labelOf('GradeEnum', grade))) throw new Refusal(400, '请选择年级')
  return { question, grade, score: checkFullScore(body.score) }
}
