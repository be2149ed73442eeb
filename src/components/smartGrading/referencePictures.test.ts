/*
 * Checks that reading a reference answer's pictures tolerates records, JSON text and broken or
 * missing content, giving empty lists instead of failing.
 */
import { expect, it } from 'vitest'
import { addressesOf, isMerged, picturesOf, thumbnailsOf } from './referencePictures'

const source = {
  mergeFiles: [{ imgUrl: 'a' }],
  attachFiles: [{ url: 'b', type: 'IMAGE' as const }],
}
/**
 * All four kinds are present even when the source names only two.
 */
const none = { mergeFiles: [], attachFiles: [], homeworkFiles: [], answerFiles: [] }
const some = { ...none, mergeFiles: ['a'], attachFiles: ['b'] }

it.each([
  ['a record', { source }, some],
  ['its text', JSON.stringify({ source }), some],
  ['a broken text', '{"source":', none],
  ['the text null', 'null', none],
  ['no source', { source: null }, none],
  ['no content', null, none],
])('reads the pictures of a reference answer: %s', (_, contentJson, pictures) => {
  expect(picturesOf({ contentJson })).toEqual(pictures)
})

// An empty `imgUrl` falls through to the next field, and `url` wins over `resizeUrl`. Entries
// without an address vanish, so positions can shift.
it.each([
  [
    ['a', { imgUrl: 'b', resizeUrl: 'c' }],
    ['a', 'b'],
  ],
  [
    [{ imgUrl: '', resizeUrl: 'a' }, { imgRotateUrl: 'b' }, { url: 'c', resizeUrl: 'd' }],
    ['a', 'b', 'c'],
  ],
  [[{ imgUrl: null }, {}, null, ''], []],
  ['a', []],
  [undefined, []],
])('finds the address of each picture: %o', (pictures, addresses) => {
  expect(addressesOf(pictures)).toEqual(addresses)
})

it('finds a small copy of each picture, or else the picture itself', () => {
  // The second entry has no address and drops out, as it does from `addressesOf`, so both lists
  // stay aligned.
  const pictures = [{ imgUrl: 'a', resizeUrl: 'small' }, {}, { imgUrl: 'b' }, 'c']
  expect(thumbnailsOf(pictures)).toEqual(['small', 'b', 'c'])
})

it.each([
  [{ type: 0 as const }, true],
  [{}, true],
  [null, true],
  [{ type: 1 as const }, false],
])('takes answers without a type as written on the pages: %o', (answer, merged) => {
  expect(isMerged(answer)).toBe(merged)
})
