import { getRemainingGradings } from '@/api/essays/essays'
import { askModal } from '@/platform/dialogs'

/** Checks today's quota, and shows a dialog when it does not suffice. */
export async function isQuotaEnough(works: number): Promise<boolean> {
  const remaining = await loadRemaining()
  // Without a count, the service decides.
  return remaining == null || remaining >= works || refuse(shortage(remaining, works))
}

/** What a teacher reads whose quota doesn't cover so many works. */
export const shortage = (remaining = 0, works: number) =>
  remaining > 0 ? `今日还能再批${remaining}次，本次需要${works}次` : '今日批改次数已经用光啦~'

/** As `isQuotaEnough`, for regrading a single work: without a count, none is left. */
export async function canRegradeOne(): Promise<boolean> {
  const remaining = (await loadRemaining()) ?? 0
  return remaining > 0 || refuse(`今日还能再批${remaining}次，无法继续添加`)
}

/** Asks before works are graded again: what the teacher has corrected in them is gone then. */
export async function confirmRegrading(works: string): Promise<boolean> {
  const content = `是否确认重批${works}？重批后批改结果将会被覆盖，并消耗相应的批改次数`
  return (await askModal({ title: '提示', content, danger: true })) === 'confirmed'
}

const loadRemaining = async () => (await getRemainingGradings())?.remainNum

function refuse(title: string): false {
  const content = '提示：每天批改额度都会刷新喔'
  void askModal({ title, content, confirmText: '知道啦', showCancel: false })
  return false
}
