import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { readOpenings, withRead } from './openings'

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

it.each(['Once upon a time', '{"content":"One day"}', 'null'])(
  'takes %s for a failure',
  async (data) => {
    stubService(() => ({ code: 200, data }))
    await expect(readOpenings('a.jpg')).rejects.toThrow()
  },
)

it.each([
  [[''], ['a', 'b'], ['a', 'b']],
  [
    ['x', '', 'y'],
    ['a', 'b'],
    ['x', 'a', 'y', 'b'],
  ],
  [['x', ''], [], ['x', '']],
])('adds to the openings %j what was read, %j: %j', (written, read, all) => {
  const listed = (contents: string[]) =>
    contents.map((content, index) => ({ paragraphNo: index + 1, content }))
  expect(withRead(listed(written), listed(read))).toEqual(listed(all))
})
