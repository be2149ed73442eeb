/*
 * Checks the order of the merged recordings and where a file that is too long ends.
 */
import { expect, it } from 'vitest'
import { buildExportQueue } from './exportQueue'

const words = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ word: `w${index + 1}` }))

it('lists each recording as often as it is heard', () => {
  const [first, second] = words(2)
  const clipsOf = ({ word }: { word: string }) => (word === 'w1' ? ['c1', 'e1'] : ['', 'e2'])
  expect(buildExportQueue('tone', [first, second], clipsOf, 2)).toEqual({
    audioUrls: ['tone', 'c1', 'e1', 'c1', 'e1', 'e2', 'e2'],
  })
})

// With a tone and three readings, 499 places remain: 166 words take 498, and w167 gets just one
// reading. Without a tone, 250 words read twice fill 500 exactly, so nothing counts as cut.
it.each([
  ['all fit', undefined, 250, 2, 500, undefined],
  ['the last reading is cut', 'tone', 250, 2, 500, 'w250'],
  ['whole words are cut', undefined, 300, 2, 500, 'w250'],
  ['a word is cut in the middle', 'tone', 200, 3, 500, 'w167'],
])('ends a file at 500 recordings: %s', (_, tone, count, readCount, length, lastWord) => {
  const queue = buildExportQueue(tone, words(count), ({ word }) => [word], readCount)
  expect([queue.audioUrls.length, queue.lastWord]).toEqual([length, lastWord])
})
