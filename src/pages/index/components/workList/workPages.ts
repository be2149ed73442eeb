import { batchKind } from '@/api/home/gradingBatches'
import type { GradingBatch } from '@/api/homework/tasks'
import type { EssayLanguage } from '@/api/questions/questions'
import type { SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import { isGraded, recordState } from '@/components/records/recordState'
import { smartPages } from '@/components/smartGrading/smartPages'
import { answerIdOf, type WorkRecord } from './batchItem'

/** The address of a work's result page, or a notice when it has no result. */
export function resultOf(work: WorkRecord, batch: Pick<GradingBatch, 'id' | 'correctType'>) {
  const isSmart = batchKind(batch) === 'smart'
  const { tone } = recordState(batchKind(batch), work.status)
  if (tone === 'failed') {
    return { notice: `批改失败，请检查上传的${isSmart ? '作业' : ''}图片是否有问题！ ` }
  }
  if (isSmart ? tone !== 'done' : !isGraded(work))
    return { notice: '正在批改中，批改完成后会发送通知，请耐心等待~ ' }
  if (isSmart) {
    const query = `answerId=${encodeURIComponent(answerIdOf(work))}&batchId=${batch.id}`
    return { page: `/pages/homework/smart/correctResult/index?${query}` as const }
  }
  const page = 'quesType' in work && work.quesType ? 'zc/result/indexV1' : 'zw/index'
  return { page: `/pages/${page}?id=${work.id}&batchId=${work.batchId ?? batch.id}` as const }
}

/** Some records have a subject's key, others its name. */
const essayLanguages: Record<string, EssayLanguage> = {
  Chinese: 'Chinese',
  语文: 'Chinese',
  English: 'English',
  英语: 'English',
}

/**
 * The upload page with the pages and the pupil's name of a work that has turned out to be an essay,
 * in the language of the first of these subjects that has one.
 */
export function essayUploadOf(work: SmartAnswerRecord, subjects: Array<string | null | undefined>) {
  const language = subjects.map((subject) => essayLanguages[subject ?? '']).find(Boolean)
  const images = encodeURIComponent(JSON.stringify(smartPages(work)))
  const query = `zwType=${language ?? 'Chinese'}&regradeImages=${images}`
  const name = encodeURIComponent(work.name ?? '')
  return `/pages/zw/upload/index?${query}&regradeName=${name}` as const
}
