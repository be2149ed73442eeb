import type { EssayQuestion } from '@/api/questions/questions'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { labelOf, styleDictionary } from '@service/school/dictionaries'
import { teachers, type TeacherContext } from '@service/school/teachers'
import { officialQuestions } from './officialQuestions'

/** An essay question that a teacher wrote. */
interface OwnQuestion {
  teacherId: string
  /** As the app sent it, including fields that the service doesn't know. */
  question: EssayQuestion
}

/** By the question's id. */
export const ownQuestions = defineTable<OwnQuestion>({ belongsTo: { teacherId: teachers } })

/** The latest first. */
export const questionsOf = ({ state, teacher }: TeacherContext) =>
  ownQuestions(state)
    .filter(({ teacherId }) => teacherId === teacher.id)
    .map(({ question }) => question)
    .reverse()

export function findOwnQuestion({ state, teacher }: TeacherContext, id: string): EssayQuestion {
  const row = ownQuestions(state).get(id)
  if (row?.teacherId !== teacher.id) throw new Refusal(1002, '题目不存在或已被删除')
  return row.question
}

/** Names the grade and the style that were chosen. */
export const withLabels = (question: Omit<EssayQuestion, 'gradeStr'>): EssayQuestion => ({
  ...question,
  gradeStr: labelOf('GradeEnum', question.grade ?? ''),
  styleStr: labelOf(styleDictionary[question.subject], question.style ?? ''),
})

/** A question that the teacher may use: an official one or an own one. */
export const findQuestion = (call: TeacherContext, id: string): EssayQuestion =>
  officialQuestions().find((question) => question.id === id) ?? findOwnQuestion(call, id)

/**
 * Adds a question, or replaces the one with the given id. The old object stays unchanged, because
 * essays keep the question as it was when they were graded.
 */
export function saveQuestion(
  { state, teacher }: TeacherContext,
  fields: Omit<EssayQuestion, 'id'>,
  id = state.newId(),
): EssayQuestion {
  const question = withLabels({ ...fields, id, isOfficial: false })
  ownQuestions(state).set(id, { teacherId: teacher.id, question })
  return question
}
