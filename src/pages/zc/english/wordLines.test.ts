import { expect, it } from 'vitest'
import { blanksToLines, orderLines } from './wordLines'

it.each([
  { order: 1, text: 'banana\n\nApple\napple', then: 'Apple\napple\nbanana' },
  { order: 0, text: 'a\nb', typed: 'b a c', then: 'b\na\nc' },
  { order: 0, text: 'a', typed: ' good morning\nhello ', then: 'good morning\nhello' },
])('order $order turns "$text" into "$then"', ({ order, text, typed = '', then }) =>
  expect(orderLines(text, order, typed)).toBe(then),
)

it('shuffles lines without losing any', () => {
  const lines = Array.from({ length: 30 }, (_, index) => `word${index}`)
  const shuffled = orderLines(lines.join('\n'), 2, '').split('\n')
  expect(shuffled).not.toEqual(lines)
  expect(new Set(shuffled)).toEqual(new Set(lines))
})

it('gives each word a line of its own', () => expect(blanksToLines('a b\nc')).toBe('a\nb\nc'))
