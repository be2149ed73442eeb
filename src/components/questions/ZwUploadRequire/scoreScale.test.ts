/*
 * Checks the validation of a typed full score at both ends of its range and for unusable input.
 */
import { expect, it } from 'vitest'
import { customScoreError } from './scoreScale'

const outside = '请输入5~150之间的数字'

// Empty text counts as 0 and "abc" as NaN, so both fail the range check before the one for
// decimals.
it.each([
  ['5', undefined],
  ['150', undefined],
  ['4', outside],
  ['151', outside],
  ['', outside],
  ['abc', outside],
  ['12.5', '分制不能输入小数'],
])('a full score of "%s": %s', (typed, fault) => {
  expect(customScoreError(typed)).toBe(fault)
})
