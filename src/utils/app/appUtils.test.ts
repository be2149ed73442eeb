/*
 * Checks the deadline state, list keys and homework names, mostly with missing or unreadable
 * input.
 */
import { expect, it } from 'vitest'
import { buildItemKey, deadlineState, getHomeworkTypeName } from './appUtils'
import { formatTime } from '@/utils/text/time'

// The times are computed when the table is built, so a minute's margin keeps them on their side of
// now.
it.each([
  [undefined, 'ear'],
  ['soon', 'ear'],
  [formatTime(Date.now() - 60_000, 'YYYY-MM-DD HH:mm:ss'), 'late'],
  [formatTime(Date.now() + 60_000, ' YYYY-MM-DD HH:mm:ss '), 'ear'],
  [new Date(Date.now() - 60_000).toISOString(), 'late'],
  [new Date(Date.now() + 60_000), 'ear'],
  [Date.now() - 60_000, 'late'],
])('a deadline of %s is "%s"', (deadline, state) => expect(deadlineState(deadline)).toBe(state))

it.each([
  [{ id: 7, jumpType: 'Custom' }, '7'],
  [{ id: '', jumpType: 'Custom', agentId: '', customUrl: 'https://a.b' }, 'Custom-https://a.b-3'],
  [{}, 'item-item-3'],
])('the list key of %j is "%s"', (item, key) => expect(buildItemKey(item, 3)).toBe(key))

it('names every kind of work', () => {
  // An empty fallback does not trigger the default parameter, so the last pair ends at the name
  // for `Zw`.
  const names = [['Dictation'], ['New'], ['New', '新作业'], ['New', '']] as const
  expect(names.map(([key, fallback]) => getHomeworkTypeName(key, fallback))).toEqual([
    '词语听写',
    '普通作业',
    '新作业',
    '作文作业',
  ])
})
