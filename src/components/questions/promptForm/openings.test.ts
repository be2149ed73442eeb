/*
 * Feeds `readOpenings` with raw service replies, to tell a photo without openings, which gives an
 * empty list, from a reply that cannot be read, which rejects.
 */
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { readOpenings } from './openings'

const openings = [
  { paragraphNo: 2, content: 'One day' },
  { paragraphNo: 2, content: null },
]

it.each([
  [
    JSON.stringify(openings),
    [
      { paragraphNo: 1, content: 'One day' },
      { paragraphNo: 2, content: '' },
    ],
  ],
  ['', []],
  [null, []],
  ['[]', []],
])('reads %s from a photo as %o', async (data, list) => {
  stubService(() => ({ code: 200, data }))
  await expect(readOpenings('a.jpg')).resolves.toEqual(list)
})

// The first is not JSON at all; the other two parse, but not to a list.
it.each(['Once upon a time', '{"content":"One day"}', 'null'])(
  'takes %s for a failure',
  async (data) => {
    stubService(() => ({ code: 200, data }))
    await expect(readOpenings('a.jpg')).rejects.toThrow()
  },
)
