import type { ScannedCard } from './scannedCards'

/** Under the notice of a card that was not photographed whole; empty for all others. */
export function captureNoticeText(card: ScannedCard): string {
  if (!card.incompleteCapture) return ''
  const { unrecognizedQuestions, reviewQuestions, recognitionWarning } = card
  if (unrecognizedQuestions.length) {
    return `右侧时钟块未拍全，第 ${unrecognizedQuestions.join('、')} 题未识别，请手动补充或重拍`
  }
  if (reviewQuestions.length) {
    return `右侧时钟块未拍全，第 ${reviewQuestions.join('、')} 题为外推识别，建议重拍或人工复核`
  }
  return recognitionWarning || '右侧时钟块未拍全，建议重拍或人工复核'
}

/** The same in the details of the card, where it can be corrected. */
export function captureWarningText(card: ScannedCard): string {
  if (!card.incompleteCapture) return ''
  const { unrecognizedQuestions, reviewQuestions, recognitionWarning } = card
  if (unrecognizedQuestions.length) {
    return `第 ${unrecognizedQuestions.join('、')} 题未识别，请手动补充或重拍。`
  }
  if (reviewQuestions.length) return `第 ${reviewQuestions.join('、')} 题为外推识别，请人工核对。`
  return recognitionWarning || '部分区域拍摄不完整，请人工核对。'
}
