/*
 * Covers the edges: 10 has no leading 一, 20 no trailing digit.
 */
import { expect, it } from 'vitest'
import { chineseNumber } from './chineseNumber'

it('counts like the headings of a Chinese text', () => {
  const counted = [1, 9, 10, 11, 19, 20, 21, 99].map(chineseNumber)
  expect(counted).toEqual('一 九 十 十一 十九 二十 二十一 九十九'.split(' '))
})
