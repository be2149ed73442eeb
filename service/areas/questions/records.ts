import type { EssayQuestion } from '@/api/questions/questions'
import { labelOf, styleDictionary } from '@service/school/dictionaries'
import { Refusal, type TeacherCall } from '@service/core/http/router'
import { officialQuestions } from './officialQuestions'

/** The questions that teachers wrote themselves, the latest first, by the teacher's id. */
export type OwnQuestions = Map<string, EssayQuestion[]>

type Asker = Pick<TeacherCall, 'state' | 'teacher'>

export const ownQuestions = ({ state, teacher }: Asker) => state.questions.get(teacher.id) ?? []

/** One that the teacher may use: an own or an official one. */
export function findQuestion(asker: Asker, id: string): EssayQuestion {
  const question = [...ownQuestions(asker), ...officialQuestions()].find((entry) => entry.id === id)
  if (!question) throw new Refusal(1002, '题目不存在或已被删除')
  return question
}

/** Keeps a new question of the teacher and gives its id. */
export function addQuestion(asker: Asker, question: EssayQuestion): string {
  const id = asker.state.newId()
  asker.state.questions.set(asker.teacher.id, [{ ...question, id }, ...ownQuestions(asker)])
  return id
}

export const withLabels = (question: EssayQuestion): EssayQuestion => ({
  ...question,
  gradeStr: labelOf('GradeEnum', question.grade ?? ''),
  styleStr: labelOf(styleDictionary[question.subject], question.style),
})
