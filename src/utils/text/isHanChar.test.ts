/*
 * 〇 lies outside the accepted range, and 𠮷 takes two UTF-16 units.
 */
import { expect, it } from 'vitest'
import { isHanChar } from './isHanChar'

it.each([
  ['一', true],
  ['鿿', true],
  ['〇', false],
  ['𠮷', false],
  ['一一', false],
  ['', false],
])('"%s" is a Han character: %s', (char, answer) => expect(isHanChar(char)).toBe(answer))
