/*
 * Keeps each teacher's rule templates and checks rules and points for the whole area. Saving
 * replaces a teacher's full list. Homework forms pass through the same `readRule`, and awards by
 * hand through the same `readPoints`, so one range of points holds everywhere.
 */
import type { ScanRuleItem, ScanRuleTemplate } from '@/api/scanHomework/scanHomework'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { route } from '@service/school/route'
import { teachers } from '@service/school/teachers'

/** The rules that a teacher keeps for her next homework, by her id. */
export const ruleTemplates = defineTable<{ teacherId: string; templates: ScanRuleTemplate[] }>({
  belongsTo: { teacherId: teachers },
})

export const ruleRoutes = [
  route(
    'GET',
    '/user/config/scanHomeworkLevel',
    ({ state, teacher }) => ruleTemplates(state).get(teacher.id)?.templates ?? [],
  ),

  route('POST', '/user/config/scanHomeworkLevel', ({ state, teacher, body }) => {
    // All templates are read before the table is set, so one bad rule leaves the old list in
    // place.
    const templates = listOf(body.templates).map((template) => readRule(template))
    ruleTemplates(state).set(teacher.id, { teacherId: teacher.id, templates })
  }),
]

/** Keeps the codes that it gets, because registrations name them. */
export function readRule(value: unknown): ScanRuleTemplate {
  const { ruleCode, ruleName, ruleItems } = fieldsOf<ScanRuleTemplate>(value)
  if (!text(ruleName).trim()) throw new Refusal(400, '请输入规则名称')
  return {
    ...(text(ruleCode) && { ruleCode: text(ruleCode) }),
    ruleName: text(ruleName),
    ruleItems: listOf(ruleItems).map((item, index) => {
      // An item without a code gets one from its position, such as `lv2` for the second. `sort`
      // follows the position too, whatever the request says.
      const { itemCode, itemName, points } = fieldsOf<ScanRuleItem>(item)
      return {
        itemCode: text(itemCode) || `lv${index + 1}`,
        itemName: text(itemName),
        points: readPoints(points),
        sort: index + 1,
      }
    }),
  }
}

export function readPoints(value: unknown): number {
  const points = Number(value)
  // Written as a negation so that NaN, for example from "abc", is refused too. Both -100 and 100
  // pass, as do fractions.
  if (!(Math.abs(points) <= 100)) throw new Refusal(400, '分值应在-100到100之间')
  return points
}
