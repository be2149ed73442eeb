/*
 * Tests the plain functions that turn the service's records into pupils, filters and statuses, and
 * that decide whom a status changes. They need neither a component nor a service, so a class of
 * four pupils, which differ in hand-in and rule item, serves several of the tests.
 */
import { expect, it } from 'vitest'
import { ruleChoices } from '@/components/scanHomework/scanRules'
import {
  changedBy,
  handedIn,
  matches,
  missing,
  statusesOf,
  statusOf,
  toFilters,
  toPupil,
  type ScanPupil,
} from './scanPupils'

const pupil = (name: string, submitStatus: unknown, itemCode?: string) =>
  toPupil({ id: name, name, submitStatus: submitStatus as string, itemCode })
/**
 * The status is compared as text, so 1 and '1' both mean handed in, while '0' and null don't.
 */
const pupils = [pupil('甲', '0'), pupil('乙', 1, 'good'), pupil('丙', '1'), pupil('丁', null)]
const namesOf = (some: ScanPupil[]) => some.map(({ name }) => name).join('')

// Without a rule the item doesn't matter, so a plain hand-in changes only 甲 and 丁. With one, 丙
// joins them because its empty code differs from good, which 乙 already has.
it.each([
  ['a plain hand-in', handedIn, false, '甲丁'],
  ['an item of the rule', { id: 'good', name: '良好' }, true, '甲丙丁'],
  ['no hand-in', missing, true, '乙丙'],
])('sends %s only for the pupils that it changes', (_, status, hasRule, expected) => {
  expect(namesOf(changedBy(status, pupils, hasRule))).toBe(expected)
})

it('offers the items of the rule in their order', () => {
  const rule = ruleChoices({
    scoreRules: {
      ruleItems: [
        { itemCode: 'b', itemName: '良好', sort: 2 },
        { itemCode: 'a', itemName: '优秀', sort: 1 },
      ],
    },
  })
  // The items follow sort and not their place in the rule; 未交 comes last in either case.
  expect(statusesOf(rule).map(({ name }) => name)).toEqual(['优秀', '良好', '未交'])
  expect(statusesOf([]).map(({ name }) => name)).toEqual(['已交', '未交'])
})

it.each([
  ['甲', true, missing.id],
  ['乙', true, 'good'],
  ['乙', false, handedIn.id],
])('marks the status of %s; the homework has a rule: %s', (name, hasRule, expected) => {
  expect(
    statusOf(
      pupils.find((one) => one.name === name)!,
      hasRule,
    ),
  ).toBe(expected)
})

it('drops filters without a key, and counts that are none', () => {
  // A missing label falls back to the key, and null is no finite number, so the count is left
  // undefined.
  expect(
    toFilters([
      { key: '', label: '空' },
      { key: 'all', count: null },
    ]),
  ).toEqual([{ key: 'all', label: 'all', count: undefined }])
})

it('finds a pupil by a number that the service does not send as text', () => {
  const numbered = toPupil({ id: '1', name: '甲', studentNo: 1207 })
  // The spaces are trimmed, and 207 is part of 1207, which toPupil has turned into text.
  expect([' 207 ', '乙'].map((text) => matches(numbered, text))).toEqual([true, false])
})
