/*
 * Feeds incomplete rules to the converters and differently shaped replies to requireTemplates, to
 * pin down which gaps are filled and which replies are refused.
 */
import { expect, it } from 'vitest'
import { requireTemplates, toHomeworkRule, toTemplate, withoutCodes } from './scanRule'

const sparse = {
  ruleItems: [
    { itemName: ' ', points: '250' },
    { itemCode: 'x', points: 'abc' },
  ],
}

it('completes a rule, and keeps the codes that registrations name', () => {
  // The blank name falls back to 规则1 after trimming, 250 is cut to 100, and abc counts as 0.
  const entries = [
    { itemName: '规则1', points: 100, sort: 1 },
    { itemName: '规则2', points: 0, sort: 2 },
  ]
  // Only the filled-in code differs between the converters: the first entry becomes item-1 or lv1,
  // while both keep x.
  const withCodes = (...codes: string[]) =>
    entries.map((entry, index) => ({ itemCode: codes[index], ...entry }))
  expect(toHomeworkRule(sparse)).toEqual({
    ruleCode: '',
    ruleName: '未命名评价规则',
    ruleItems: withCodes('item-1', 'x'),
  })
  const template = toTemplate(sparse, 2)
  expect(template).toEqual({
    ruleCode: 'rule3',
    ruleName: '评价模板3',
    ruleItems: withCodes('lv1', 'x'),
  })
  expect(withoutCodes(template)).toEqual({ ruleName: '评价模板3', ruleItems: entries })
})

const list = [{ ruleName: '书写' }]
it.each([
  [list, list],
  [{ success: true, templates: list }, list],
  [{ code: 0 }, []],
  [{ code: 200, templates: null }, []],
])('finds the templates in %j', (reply, templates) => {
  expect(requireTemplates(reply)).toEqual(templates)
})

// A bare { templates: list } fails too, because neither success nor a code of 0 or 200 confirms
// it.
it.each([null, {}, { templates: list }, { code: 500, msg: '繁忙' }])(
  'takes %j for a failed load',
  (reply) => expect(() => requireTemplates(reply)).toThrow(),
)
