/*
 * Checks how tiles are matched to an audience, read out of a reply and sorted. The usual audience
 * is a primary school teacher of Chinese. A role or stage excludes a tile only when both the tile
 * and the audience name one.
 */
import { expect, it } from 'vitest'
import type { KingKongCategory } from '@/api/home/home'
import { blockFor, inOrder, itemsFor, matchesIdentity } from './kingKongItems'

const primary = { stage: 'PRIMARY', subject: 'Chinese', role: 'TEACHER' } as const

it.each([
  [{}, primary, true],
  [{ role: 'PARENT' }, primary, false],
  [{ role: 'PARENT' }, null, true],
  [{ role: 'PARENT' }, { stage: 'PRIMARY' }, true],
  [{ stage: ['PRIMARY', 'HIGH'] }, primary, true],
  [{ stage: ['KINDERGARTEN'] }, primary, false],
  [{ stage: ['KINDERGARTEN'] }, null, true],
  [{ stage: [], role: '' }, primary, true],
])('%j is for %j: %s', (item, whom, expected) => {
  expect(matchesIdentity(item, whom)).toBe(expected)
})

it('reads lists that come bare, wrapped or not at all', () => {
  const items = [{ id: '1' }, { id: '2', role: 'PARENT' }]
  const replies = [items, { data: items }, { data: null }, null, undefined]
  // The parents' item drops out of the first two replies, which leaves one each.
  expect(replies.map((reply) => itemsFor(reply, primary).length)).toEqual([1, 1, 0, 0, 0])
})

it("takes the first manual block of that name that matches the teacher's role", () => {
  const items = [
    { id: '1', role: 'PARENT' },
    { id: '2', stage: ['HIGH'] },
  ]
  // The first is not manual and the second is for parents, so the third is taken. Its first entry
  // stays despite the role PARENT, while the second drops out for its stage HIGH.
  const categories: KingKongCategory[] = [
    { name: '批改', categoryType: 'Auto' },
    { name: '批改', categoryType: 'Manual', role: 'PARENT' },
    { name: '批改', categoryType: 'Manual', role: 'TEACHER', funcConfigItems: items },
  ]
  // This block's entries are filtered by stage only.
  expect(blockFor(categories, '批改', primary)).toEqual({
    ...categories[2],
    funcConfigItems: [items[0]],
  })
  expect(blockFor(categories, '出题播报', primary)).toBeUndefined()
})

// Without a number, 'b' counts as 0 and ties with 'c', so both keep their order.
it('sorts by number, the rest as it came', () => {
  const items = [{ id: 'a', sort: 2 }, { id: 'b' }, { id: 'c', sort: 0 }, { id: 'd', sort: -1 }]
  expect(inOrder(items).map(({ id }) => id)).toEqual(['d', 'b', 'c', 'a'])
})
