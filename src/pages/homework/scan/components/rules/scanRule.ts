import type { getScanRuleTemplates, ScanRuleTemplate } from '@/api/scanHomework/scanHomework'
import { clampPoints } from '@/pages/homework/scan/components/points'

/** An evaluation rule with all that the service may leave out. */
export interface ScanRule {
  ruleCode: string
  ruleName: string
  ruleItems: ScanRuleEntry[]
}

export interface ScanRuleEntry {
  itemCode: string
  itemName: string
  points: number
  /** Its place in the list when the rule was loaded or sent, from 1. */
  sort: number
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** For the homework that is being written. */
    scanRulePicked: ScanRule
  }
}

const toEntries = ({ ruleItems }: ScanRuleTemplate, code: 'lv' | 'item-'): ScanRuleEntry[] =>
  (ruleItems ?? []).map(({ itemCode, itemName, points }, index) => ({
    itemCode: itemCode || `${code}${index + 1}`,
    itemName: itemName?.trim() || `规则${index + 1}`,
    points: clampPoints(points),
    sort: index + 1,
  }))

/** A homework's own copy of a rule, as it is edited and as it is sent. */
export const toHomeworkRule = (rule: ScanRuleTemplate): ScanRule => ({
  ruleCode: rule.ruleCode ?? '',
  ruleName: rule.ruleName?.trim() || '未命名评价规则',
  ruleItems: toEntries(rule, 'item-'),
})

export const toTemplate = (rule: ScanRuleTemplate, index: number): ScanRule => ({
  ruleCode: rule.ruleCode || `rule${index + 1}`,
  ruleName: rule.ruleName?.trim() || `评价模板${index + 1}`,
  ruleItems: toEntries(rule, 'lv'),
})

/** The service gives templates their codes. */
export const withoutCodes = ({ ruleName, ruleItems }: ScanRule): ScanRuleTemplate => ({
  ruleName,
  ruleItems: ruleItems.map(({ itemName, points, sort }) => ({ itemName, points, sort })),
})

export const newEntry = (count: number): ScanRuleEntry => ({
  itemCode: `item-${Date.now()}-${count + 1}`,
  itemName: '',
  points: 0,
  sort: count + 1,
})

type TemplatesReply = Awaited<ReturnType<typeof getScanRuleTemplates>>

export const templatesIn = (reply: TemplatesReply): ScanRuleTemplate[] =>
  (Array.isArray(reply) ? reply : reply?.templates) ?? []

/** For the page that saves the whole list: an unclear reply is a failed load, never an empty list. */
export function requireTemplates(reply: TemplatesReply): ScanRuleTemplate[] {
  const { success, code } = { ...reply } as { success?: boolean; code?: number }
  if (Array.isArray(reply) || success === true || code === 0 || code === 200) {
    return templatesIn(reply)
  }
  throw reply ?? new Error('The reply has no templates')
}
