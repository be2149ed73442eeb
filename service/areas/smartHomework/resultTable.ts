import type { Cell } from '@service/core/documents'
import type { State } from '@service/core/state'
import { classes, labelOfClass } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { worksByPupil } from '@service/school/works/intake'
import { isGraded } from '@service/school/works/works'
import type { Verdict } from './questions'
import { smartWorks } from './records'

const marks: Record<Verdict, string> = {
  correct: '✓',
  partial: '半对',
  incorrect: '✗',
  unanswered: '未答',
}

/** The graded pupils of a homework, with each of their questions. The first row has the titles. */
export function resultRows(state: State, homework: Homework): Cell[][] {
  const className = labelOfClass(classes(state).get(homework.classId)!)
  const results = worksByPupil(state, homework, smartWorks).flatMap(({ pupil, work }) => {
    if (!work?.questions || !isGraded(work)) return []
    const score = Number(work.correctResult?.scoring_summary?.score ?? NaN)
    return [{ pupil, questions: work.questions, score }]
  })
  const rankOf = (score: number) => 1 + results.filter((other) => other.score > score).length
  const numbers = results[0]?.questions.map(({ number }) => `第${number}题`) ?? []
  return [
    ['姓名', '学号', '班级', ...numbers, '正确率', '分数', '班次'],
    ...results.map(({ pupil, questions, score }) => {
      const correct = questions.filter(({ verdict }) => verdict === 'correct').length
      const rate = `${Math.round((correct / questions.length) * 100)}%`
      const scored = Number.isNaN(score) ? ['', ''] : [score, rankOf(score)]
      const verdicts = questions.map(({ verdict }) => marks[verdict])
      return [pupil.name, pupil.studentNo, className, ...verdicts, rate, ...scored]
    }),
  ]
}
