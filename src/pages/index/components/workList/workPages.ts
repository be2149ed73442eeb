import { batchKind } from '@/api/gradingBatches'
import type { GradingBatch } from '@/api/tasks'
import { recordState } from '@/components/records/recordState'
import { answerIdOf, type WorkRecord } from './batchItem'

/** The page that shows what the grading found; a notice as long as there is none. */
export function resultOf(
  work: WorkRecord,
  batch: Pick<GradingBatch, 'id' | 'correctType'>,
): { page?: string; notice?: string } {
  const isSmart = batchKind(batch) === 'smart'
  const { look } = recordState(batchKind(batch), work.status)
  if (look === 'failed') {
    return { notice: `批改失败，请检查上传的${isSmart ? '作业' : ''}图片是否有问题！ ` }
  }
  if (look !== 'done') return { notice: '正在批改中，批改完成后会发送通知，请耐心等待~ ' }
  if (isSmart) {
    const query = `answerId=${encodeURIComponent(answerIdOf(work))}&batchId=${batch.id}`
    return { page: `/pages/homework/smart/correctResult/index?${query}` }
  }
  const page = 'quesType' in work && work.quesType ? 'zc/result/indexV1' : 'zw/index'
  return { page: `/pages/${page}?id=${work.id}&batchId=${work.batchId}` }
}

export type EssayStandard = Pick<GradingBatch, 'questionId' | 'grade' | 'score'>

/** Where essays are graded under another standard; the one that they had stands there at first. */
export function regradePage(
  essays: { batchId: string } | { answerId: string },
  { grade, score, questionId }: EssayStandard = {},
): string {
  const query = Object.entries({ ...essays, grade, score, questionId })
    .filter(([, value]) => value != null && value !== '')
    .map((parameter) => parameter.join('='))
  return `/pages/zw/upload/regrade?${query.join('&')}`
}
