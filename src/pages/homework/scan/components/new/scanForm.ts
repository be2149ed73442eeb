import type { ScanHomework } from '@/api/scanHomework/scanHomework'
import { titleDate } from '@/components/homework/defaultTitle'
import { toHomeworkRule, type ScanRule } from '@/pages/homework/scan/components/rules/scanRule'

/** Scan homework, as the teacher writes it. */
export interface ScanForm {
  taskTitle: string
  taskRequirement: string
  classIds: string[]
  /** Hand-ins earn points by the rule. Without this, the rule stays but isn't sent. */
  isEvaluated: boolean
  rule?: ScanRule
  /** The rule was picked, and so has other levels than the homework's own. */
  isAnotherRule?: boolean
}

export const newForm = (subject: string, now: number): ScanForm => ({
  taskTitle: `${titleDate(now)}${subject}扫码作业`,
  taskRequirement: '',
  classIds: [],
  isEvaluated: false,
})

export function formOf(homework: ScanHomework): ScanForm {
  const { title, content, classIds, classId, scoreRules } = homework
  const rule = scoreRules?.ruleItems?.length ? toHomeworkRule(scoreRules) : undefined
  return {
    taskTitle: title ?? '',
    taskRequirement: content ?? '',
    classIds: (classIds ?? (classId ? [classId] : [])).map(String),
    isEvaluated: rule !== undefined,
    rule,
  }
}

export const toHomework = (form: ScanForm) => ({
  title: form.taskTitle.trim(),
  content: form.taskRequirement.trim(),
  scoreRules: form.isEvaluated && form.rule?.ruleItems.length ? toHomeworkRule(form.rule) : null,
})

export const classNamesOf = ({ className }: ScanHomework): string[] =>
  (className ?? '')
    .split(/[、，,]/)
    .map((name) => name.trim())
    .filter(Boolean)
