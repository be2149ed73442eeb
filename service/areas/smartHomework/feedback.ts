/*
 * Writes the overall feedback on a sheet from the verdicts of its questions alone.
 */
import type { OverallFeedback } from '@/api/smartGrading/smartWorks'
import type { GradedQuestion, Verdict } from './questions'

const mistakes: Partial<Record<Verdict, string>> = {
  incorrect: '答案有误，请对照参考答案订正。',
  partial: '要点不全，注意把题目问到的都答出来。',
  unanswered: '没有作答，请补做。',
}

/** What the service says about a sheet as a whole. */
export function feedbackOn(questions: GradedQuestion[]): OverallFeedback {
  // A verdict without a text in `mistakes` gives no weakness. A partial answer has one, so it is
  // listed here and isn't counted as right below.
  const weaknesses = questions.flatMap(({ number, verdict }) =>
    mistakes[verdict] ? { title: `第${number}题`, description: mistakes[verdict] } : [],
  )
  const right = questions.filter(({ verdict }) => verdict === 'correct').length
  return {
    content: `（示例评语）共${questions.length}题，答对${right}题。`,
    weaknesses,
    suggestion: weaknesses.length ? '先订正错题，再想一想错在哪里。' : '',
  }
}
