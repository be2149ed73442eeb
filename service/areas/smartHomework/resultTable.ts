/*
 * Lays out a homework's results as table rows, one table with a column for each question and one
 * with the scores alone. The figures come from `resultsOf` and `scoreListOf`; here they are only
 * put in order and turned into text.
 */
import type { Cell } from '@service/core/documents'
import type { State } from '@service/core/state'
import { classes, labelOfClass } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { resultsOf, scoreListOf } from './classResults'
import type { Verdict } from './questions'

const marks: Record<Verdict, string> = {
  correct: '✓',
  partial: '半对',
  incorrect: '✗',
  unanswered: '未答',
}

/**
 * Takes a share from 0 to 1: 0.875 becomes 88%.
 */
const percent = (rate: number) => `${Math.round(rate * 100)}%`

/** The graded pupils of a homework, with each of their questions. The first row has the titles. */
export function resultRows(state: State, homework: Homework): Cell[][] {
  const className = labelOfClass(classes(state).get(homework.classId)!)
  const results = resultsOf(state, homework)
  // The first pupil's questions give the titles for everyone, so all results need the same
  // questions in the same order. Without results only the fixed titles remain.
  const numbers = results[0]?.questions.map(({ number }) => `第${number}题`) ?? []
  return [
    ['姓名', '学号', '班级', ...numbers, '正确率', '分数', '班次'],
    ...results.map(({ pupil, questions, correctRate, score = '', rank = '' }) => {
      const verdicts = questions.map(({ verdict }) => marks[verdict])
      return [
        pupil.name,
        pupil.studentNo,
        className,
        ...verdicts,
        percent(correctRate),
        score,
        rank,
      ]
    }),
  ]
}

/** The whole class, without the questions. */
export function scoreRows(state: State, homework: Homework): Cell[][] {
  // A missing rate, score or rank leaves its cell blank, while a real 0 is kept.
  return [
    ['姓名', '班级', '正确率', '分数', '班次'],
    ...scoreListOf(state, homework).rows.map((row) => [
      row.studentName,
      row.className,
      row.correctRate === null ? '' : percent(row.correctRate),
      row.score ?? '',
      row.classRank ?? '',
    ]),
  ]
}
