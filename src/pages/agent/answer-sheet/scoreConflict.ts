/*
 * Builds the text of the dialog shown when the service already has another result of the pupil.
 */
import type { ModalOptions } from '@/platform/dialogs'
import { formatTime } from '@/utils/text/time'
import type { ScannedCard } from './scannedCards'

/** Asks which of a pupil's two results is to stay. `others` conflicts wait behind this one. */
export function conflictQuestion(card: ScannedCard, others: number): ModalOptions {
  // The card must carry its conflict: without one, this line throws.
  const { existing, incomingScore, diffCount } = card.conflict!
  const time = formatTime(existing.scanTime, 'M/D HH:mm')
  // Parts without a value drop out: an empty time leaves no brackets, and with no other conflicts
  // the last line is `false` and is filtered away.
  const lines = [
    `原记录：${existing.studentName || card.name || '-'} ${existing.score ?? '-'}分${time && `（${time}）`}`,
    `本次识别：${incomingScore ?? card.score}分，${diffCount ?? '部分'} 题作答不同`,
    '可能是学生涂错了考号，请核对手中这张答题卡。若是同一张卡重拍，选择「覆盖本次」；作答已修正过的，选择「保留原分」。',
    others > 0 && `还有 ${others} 条冲突待处理`,
  ]
  return {
    title: `考号 ${existing.studentNo || card.studentNo} 已有成绩`,
    content: lines.filter(Boolean).join('\n'),
    cancelText: '保留原分',
    confirmText: '覆盖本次',
    danger: true,
  }
}
