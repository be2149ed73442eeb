import { getRemainingGradings } from '@/api/essays/essays'
import { askModal } from '@/platform/dialogs'

/* Both check today's quota, and show a dialog when it does not suffice. */

export async function isQuotaEnough(works: number): Promise<boolean> {
  const remaining = await loadRemaining()
  // Without a count, the service decides.
  return remaining == null || remaining >= works || refuse('今日批改次数已经用光啦~')
}

/** For regrading a single work; here a reply without a count means that none is left. */
export async function canRegradeOne(): Promise<boolean> {
  const remaining = (await loadRemaining()) ?? 0
  return remaining > 0 || refuse(`今日还能再批${remaining}次，无法继续添加`)
}

const loadRemaining = async () => (await getRemainingGradings())?.remainNum

function refuse(title: string): false {
  const content = '提示：每天批改额度都会刷新喔'
  void askModal({ title, content, confirmText: '知道啦', showCancel: false })
  return false
}
