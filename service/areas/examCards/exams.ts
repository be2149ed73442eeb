import type { State } from '@service/core/state'
import { visibleClasses } from '@service/school/classes'
import type { TeacherContext } from '@service/school/teachers'
import { cardExams, type CardExam } from './records'

type NewExam = Pick<CardExam, 'teacherId' | 'title' | 'classIds'>

/** Questions of one type on each page, numbered through. */
export function addCardExam(state: State, exam: NewExam, counts: number[]): CardExam {
  let startNo = 1
  const pages = counts.map((count) => {
    const block = { type: 'single' as const, count, startNo, options: 4, score_per_question: 5 }
    startNo += count
    return [block]
  })
  const numbers = Array.from({ length: startNo - 1 }, (_, index) => index + 1)
  const key = Object.fromEntries(numbers.map((number) => [number, 'BDACCA'[number % 6]]))
  return cardExams(state).add({ ...exam, pages, key })
}

/** Teachers make their exams in a tool that isn't here, so everyone with a class has one. */
export function cardExamsOf({ state, teacher }: TeacherContext): CardExam[] {
  const own = () => cardExams(state).filter(({ teacherId }) => teacherId === teacher.id)
  const classIds = visibleClasses({ state, teacher }).map(({ id }) => id)
  if (classIds.length && !own().length) {
    addCardExam(state, { teacherId: teacher.id, title: '期末考试', classIds }, [12, 8])
  }
  return own()
}
