export type Tone = 'green' | 'red' | 'amber' | 'grey'

const verdicts: Record<string, [label: string, tone: Tone]> = {
  correct: ['正确', 'green'],
  incorrect: ['错误', 'red'],
  partial: ['部分正确', 'amber'],
  partially_correct: ['部分正确', 'amber'],
  partial_correct: ['部分正确', 'amber'],
  partiallycorrect: ['部分正确', 'amber'],
  failed: ['批改失败', 'grey'],
}

/** How a verdict is shown. Tables with narrow columns have a shorter word for "unanswered". */
export function verdictLook(
  verdict?: string | null,
  unanswered = '未作答',
): [label: string, tone: Tone] {
  const name = String(verdict ?? '')
    .trim()
    .toLowerCase()
  if (name === 'unanswered') return [unanswered, 'grey']
  return Object.hasOwn(verdicts, name) ? verdicts[name] : [name || '--', 'grey']
}
