import type { ScanHomework } from '@/api/scanHomework/scanHomework'

/** What a hand-in can be registered as. */
export interface ScanRuleChoice {
  id: string
  name: string
  points: number
  /** The place among the others, where they are sorted. */
  sort: number
}

export function ruleChoices({ scoreRules, gradingRules }: Partial<ScanHomework>): ScanRuleChoice[] {
  const rule = scoreRules ?? gradingRules
  const items = Array.isArray(rule) ? rule : (rule?.ruleItems ?? [])
  return items.map(({ itemCode, itemName, points, sort }, index) => ({
    id: String(itemCode || `rule-${index + 1}`),
    name: itemName || `规则${index + 1}`,
    points: Number(points) || 0,
    sort: sort ?? 0,
  }))
}

export const pointsText = (points: number) => `${points < 0 ? '-' : '+'}${Math.abs(points)}分`
