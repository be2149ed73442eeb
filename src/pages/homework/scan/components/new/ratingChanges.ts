import { getScanSubmitInfo, type ScanSubmitInfoItem } from '@/api/scanHomework/scanHomework'
import { pointsText } from '@/components/scanHomework/scanRules'
import { submitInfoOf } from '@/components/scanHomework/submitInfo'
import { askModal } from '@/platform/dialogs'
import type { ScanRule, ScanRuleEntry } from '@/pages/homework/scan/components/rules/scanRule'

interface LevelChange {
  itemCode: string
  text: string
}

/**
 * The levels of the saved rule that another one takes the place of, or none. Hand-ins know only the
 * code of their level, and most rules have the same codes. A level that was merely renamed stays itself.
 */
export function changedLevels(
  saved: ScanRule,
  next: ScanRule | null,
  isAnotherRule: boolean,
): LevelChange[] {
  return saved.ruleItems.flatMap((level) => {
    const { itemCode } = level
    const latest = next?.ruleItems.find((other) => other.itemCode === itemCode)
    if (!latest) return { itemCode, text: `“${labelOf(level)}”将被取消` }
    const isSame = !isAnotherRule || labelOf(level) === labelOf(latest)
    return isSame ? [] : { itemCode, text: `“${labelOf(level)}”将变为“${labelOf(latest)}”` }
  })
}

const labelOf = ({ itemName, points }: ScanRuleEntry) => `${itemName}（${pointsText(points)}）`

/** What happens to the hand-ins that have such a level: a line for each. */
export const ratingChanges = (changes: LevelChange[], handIns: ScanSubmitInfoItem[]) =>
  changes.flatMap(({ itemCode, text }) => {
    const count = handIns.filter((item) => String(item.itemCode ?? '') === itemCode).length
    return count ? `${count}名学生的${text}` : []
  })

/** Asks before hand-ins that are registered already get another rating. */
export async function acceptChanges(homeworkId: string, changes: LevelChange[]): Promise<boolean> {
  if (!changes.length) return true
  const lines = ratingChanges(changes, submitInfoOf(await getScanSubmitInfo(homeworkId, '')))
  if (!lines.length) return true
  const answer = await askModal({
    title: '已登记的评价会改变',
    content: lines.join('\n'),
    confirmText: '仍然保存',
    danger: true,
  })
  return answer === 'confirmed'
}
