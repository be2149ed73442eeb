/*
 * Checks that `requireList` returns the very array that it finds, bare or wrapped, passing over a
 * null `records` for `data`.
 */
import { expect, it } from 'vitest'
import { requireList } from './listReplies'

const list = [1]

it.each([[list], [{ records: list }], [{ list }], [{ records: null, data: list }]])(
  'finds the list in %j',
  (reply) => expect(requireList(reply as number[])).toBe(list),
)

it.each([[null], [undefined], [{}], ['']])('takes %j for a failed load', (reply) => {
  expect(() => requireList(reply as null)).toThrow()
})
