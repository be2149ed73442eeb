import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import { isMerged, picturesOf, sourceOf } from '@/components/smartGrading/referencePictures'

export const answerName = ({ name }: ReferenceAnswer) => name || '未命名参考答案'

/** How many pages there are of the question paper and of the answer. */
export function referenceAnswerSummary(answer: ReferenceAnswer): string {
  const { mergeFiles, attachFiles, homeworkFiles, answerFiles } = sourceOf(answer)
  const count = (pictures?: unknown[] | null) => pictures?.length ?? 0
  const papers = (number: number) => `原卷 ${number} 份，`
  return isMerged(answer)
    ? `${attachFiles?.length ? papers(attachFiles.length) : ''}答案 ${count(mergeFiles)} 份`
    : `${papers(count(homeworkFiles))}答案 ${count(answerFiles)} 份`
}

/** Why the service could not read it; undefined if it could. */
export const answerFailure = ({ analysisStatus, remark }: ReferenceAnswer) =>
  analysisStatus === 'Fail' ? remark || '审核不通过' : undefined

/** The first page that has an address, to stand for the whole. */
export function referenceAnswerPreview(answer: ReferenceAnswer): string | undefined {
  const { mergeFiles, homeworkFiles, answerFiles } = picturesOf(answer)
  return [...mergeFiles, ...homeworkFiles, ...answerFiles][0]
}
