/*
 * Asks the teacher to confirm the picked names, sends the check-in and reports how many pupils
 * succeeded or were skipped. It resolves to false only when she has not confirmed.
 */
import { checkInFor, type CheckinDay } from '@/api/checkin/checkinRecords'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import type { Picks } from './usePicks'

/** Checks the picked pupils in, once the teacher has confirmed who they are. */
export async function checkInPupils(picks: Picks, day: CheckinDay, className?: string | null) {
  const { ids, names } = picks
  const answer = await askModal({
    title: `代打卡 ${names.length} 人`,
    content: [
      `班级：${className || '--'}`,
      `日期：${day.checkinDate || '--'}`,
      `学生：${names.join('、')}`,
    ].join('\n'),
  })
  if (answer !== 'confirmed') return false
  const { successCount, skippedCount, skipped } = await withLoading('提交中', () =>
    checkInFor(day.id, ids),
  )
  // Not reached when the request fails, so the picks are still there for another try.
  picks.stop()
  if (!skippedCount) {
    toast(`已代打卡 ${successCount ?? 0} 人`)
    return true
  }
  const reasons = (skipped ?? []).map(
    ({ studentName, reason }) => `${studentName || '未知'}（${reason ?? ''}）`,
  )
  const summary = `成功 ${successCount ?? 0} 人，跳过 ${skippedCount} 人：`
  // Not awaited: the caller gets its true while the dialog is still open.
  void askModal({
    title: '代打卡完成',
    content: [summary, ...reasons].join('\n'),
    showCancel: false,
  })
  return true
}
