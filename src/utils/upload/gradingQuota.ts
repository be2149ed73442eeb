import { getRemainingGradings } from '@/api/essays/essays'
import { askModal } from '@/platform/dialogs'

/** Whether today's quota covers that many works; shows a dialog when it does not. */
export async function isQuotaEnough(
  works: number,
  title: (remaining: number) => string = () => '今日批改次数已经用光啦~',
): Promise<boolean> {
  const remainNum = (await getRemainingGradings())?.remainNum
  // Without a count, the service decides.
  if (remainNum == null || remainNum >= works) return true
  void askModal({
    title: title(remainNum),
    content: '提示：每天批改额度都会刷新喔',
    confirmText: '知道啦',
    showCancel: false,
  })
  return false
}
