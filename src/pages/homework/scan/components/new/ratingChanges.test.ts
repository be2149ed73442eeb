/*
 * Passes one saved rule of three levels through changedLevels and its result through
 * ratingChanges, then compares the warning lines for a handful of hand-ins.
 */
import { expect, it } from 'vitest'
import { toHomeworkRule } from '@/pages/homework/scan/components/rules/scanRule'
import { changedLevels, ratingChanges } from './ratingChanges'

const ruleOf = (levels: Record<string, [string, number]>) =>
  toHomeworkRule({
    ruleItems: Object.entries(levels).map(([itemCode, [itemName, points]]) => ({
      itemCode,
      itemName,
      points,
    })),
  })
const saved = ruleOf({ lv1: ['优秀', 5], lv2: ['良好', 3], lv3: ['合格', 1] })
/**
 * lv2 occurs twice, lv1 once and lv3 never, so losing lv3 adds no line to any case below. The null
 * code counts for no level.
 */
const handIns = [{ itemCode: 'lv2' }, { itemCode: 'lv1' }, { itemCode: 'lv2' }, { itemCode: null }]

it.each([
  ['the same rule', saved, true, []],
  [
    'another rule',
    ruleOf({ lv1: ['优秀', 5], lv2: ['潦草', -1] }),
    true,
    ['2名学生的“良好（+3分）”将变为“潦草（-1分）”'],
  ],
  ['a renamed level', ruleOf({ lv1: ['优', 5], lv2: ['良', 3] }), false, []],
  ['a deleted level', ruleOf({ lv2: ['良好', 3] }), false, ['1名学生的“优秀（+5分）”将被取消']],
  ['no rule', null, false, ['1名学生的“优秀（+5分）”将被取消', '2名学生的“良好（+3分）”将被取消']],
])('tells what %s does to the ratings given', (_, next, isAnotherRule, lines) => {
  expect(ratingChanges(changedLevels(saved, next, isAnotherRule), handIns)).toEqual(lines)
})
