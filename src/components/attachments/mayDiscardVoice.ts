import { askModal } from '@/platform/dialogs'
import { timeText } from './attachFiles'

/** Asks before a recording is deleted, unless it takes only a moment to make it again. */
export async function mayDiscardVoice(seconds = 0): Promise<boolean> {
  if (seconds <= 10) return true
  const content = `这段录音长${timeText(seconds)}，删除后不可恢复，确定删除吗？`
  const answer = await askModal({ title: '删除录音', content, confirmText: '删除', danger: true })
  return answer === 'confirmed'
}
