/*
 * Checks each refusal: by length ('春天', 'ab'), by emptiness, and by the character range ('a',
 * '，').
 */
import { expect, it } from 'vitest'
import { characterProblem } from './characterProblem'

it.each([
  ['春天', '只能输入一个汉字'],
  ['ab', '只能输入一个汉字'],
  ['', '请输入汉字'],
  ['a', '只能输入一个汉字'],
  ['，', '只能输入一个汉字'],
  ['春', undefined],
])('"%s" in place of a character: %s', (text, problem) => {
  expect(characterProblem(text)).toBe(problem)
})
