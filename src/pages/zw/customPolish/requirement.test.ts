/*
 * Checks the helpers behind the requirement form: joining phrases, narrowing the wanted versions
 * to those of the essay, and validating.
 */
import { expect, it } from 'vitest'
import type { RePolishType } from '@/api/essays/customPolish'
import { addPhrase, availableOf, requestError } from './requirement'

// One closing semicolon, of either width, is dropped together with the blanks after it. Without a
// semicolon a closing blank stays, as in the last row.
it.each([
  ['', '改动少一点'],
  ['简单些', '简单些；改动少一点'],
  ['简单些； ', '简单些；改动少一点'],
  ['简单些;', '简单些；改动少一点'],
  ['简单些 ', '简单些 ；改动少一点'],
])('adds a phrase to "%s"', (before, after) => {
  expect(addPhrase(before, '改动少一点')).toBe(after)
})

it.each<[RePolishType[], RePolishType[]]>([
  [['Polish', 'Model'], ['Polish']],
  [[], ['Base', 'Polish']],
  [['Model'], []],
  [
    ['Polish', 'Base'],
    ['Polish', 'Base'],
  ],
])('of %j only those that the essay has: %j', (wanted, chosen) => {
  expect(availableOf(wanted, { availableTypes: ['Base', 'Polish'] })).toEqual(chosen)
})

// The first row breaks every rule at once and shows that the archive check comes first.
it.each<[RePolishType[], string, boolean, string | undefined]>([
  [[], '', true, '180天前的作文仅可导出，无法修改'],
  [[], '短一点', false, '请至少选择一篇需要修改的润色稿'],
  [['Base'], ' \n', false, '请填写修改要求'],
  [['Base'], '短一点', false, undefined],
])('%j, "%s", archived %s: %s', (types, wish, archived, fault) => {
  expect(requestError(types, wish, { archived })).toBe(fault)
})
