import type { GradingBatch } from '@/api/homework/tasks'

export type EssayStandard = Pick<GradingBatch, 'questionId' | 'grade' | 'score'>

/** The address of the regrade page, with the essays' current standard preselected. */
export function regradePage(
  essays: { batchId: string } | { answerId: string },
  { grade, score, questionId }: EssayStandard = {},
): string {
  const query = Object.entries({ ...essays, grade, score, questionId })
    .filter(([, value]) => value != null && value !== '')
    .map((parameter) => parameter.join('='))
  return `/pages/zw/upload/regrade?${query.join('&')}`
}
