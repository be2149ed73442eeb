import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import { isMerged, picturesOf } from '@/components/smartGrading/referencePictures'

/** The pictures of a reference answer under the headings that the class page gives them. */
export function answerSections(answer?: ReferenceAnswer | null) {
  const { mergeFiles, attachFiles, homeworkFiles, answerFiles } = picturesOf(answer)
  return [
    { title: '原卷', pictures: isMerged(answer) ? [] : homeworkFiles },
    { title: '参考答案', pictures: isMerged(answer) ? mergeFiles : answerFiles },
    { title: '原卷', pictures: attachFiles },
  ].filter(({ pictures }) => pictures.length)
}
