/*
 * Adds exams with a generated key, and finds the exams of a teacher. A teacher who can see a class
 * but has no exam gets one on the first lookup, so reading may write to the state.
 */
import type { State } from '@service/core/state'
import { visibleClasses } from '@service/school/classes'
import type { TeacherContext } from '@service/school/teachers'
import { sheetExams, type SheetExam } from './records'
import { questionsOf } from './scoring'

/**
 * Indexed by the last digit of the question's number: question 1 has D, question 10 has B.
 */
const letters = ['B', 'D', 'A', 'C', 'C', 'A', 'B', 'D', 'A', 'C']

/** A key that differs from question to question. */
const keyOf = (blocks: SheetExam['blocks']) =>
  Object.fromEntries(
    questionsOf(blocks).map(({ number, block }) => {
      // Question 3 is F, 4 and 5 are T. Of the multiple ones, 3 has AC, 4 has ABD and 5 has BC.
      if (block.type === 'judgment') return [number, number % 3 ? 'T' : 'F']
      return [
        number,
        block.type === 'multiple' ? ['AC', 'ABD', 'BC'][number % 3] : letters[number % 10],
      ]
    }),
  )

type NewExam = Pick<SheetExam, 'teacherId' | 'title' | 'classIds' | 'blocks'>

export const addSheetExam = (state: State, exam: NewExam) =>
  sheetExams(state).add({ ...exam, key: keyOf(exam.blocks), templatePicture: '' })

/** Teachers make their exams in a tool that isn't here, so everyone with a class has one. */
export function sheetExamsOf({ state, teacher }: TeacherContext): SheetExam[] {
  // A function, because the table has to be read again after an exam was added.
  const own = () => sheetExams(state).filter(({ teacherId }) => teacherId === teacher.id)
  const classIds = visibleClasses({ state, teacher }).map(({ id }) => id)
  // Without a class nothing is added, so the lookup can still add one later. The exam has 20
  // questions of 5 points, 100 in all.
  if (classIds.length && !own().length) {
    const blocks = [{ type: 'single' as const, count: 20, options: 4, score_per_question: 5 }]
    addSheetExam(state, { teacherId: teacher.id, title: '课堂练习', classIds, blocks })
  }
  return own()
}
