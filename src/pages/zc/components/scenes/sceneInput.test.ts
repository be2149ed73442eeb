/*
 * Checks that `renewMark` reads the covered text anew and drops the pinyin chūn once 春 has become
 * 夏.
 */
import { expect, it } from 'vitest'
import { renewMark } from './sceneInput'

it.each([
  ['its own character', '春天', { start: 0, end: 1, text: '春', pinyin: 'chūn' }],
  ['a character typed over it', '夏天', { start: 0, end: 1, text: '夏' }],
])('a mark keeps only the pinyin of %s', (_, text, renewed) => {
  const mark = { start: 0, end: 1, text: '春', pinyin: 'chūn' }
  expect(renewMark(text, mark)).toEqual(renewed)
})
