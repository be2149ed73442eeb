import { expect, it } from 'vitest'
import { formatTime, isOverdue } from './time'

const milliseconds = new Date(2025, 2, 1, 18, 5).getTime()

it.each([
  ['2025-03-01 18:05:09', '2025-03-01 18:05'],
  [' 2025-03-01 18:05:09 ', '2025-03-01 18:05'],
  ['2025-03-01T18:05:09', '2025-03-01 18:05'],
  [new Date(milliseconds).toISOString(), '2025-03-01 18:05'],
  ['2025-03-01', '2025-03-01 00:00'],
  [milliseconds, '2025-03-01 18:05'],
  [String(milliseconds), '2025-03-01 18:05'],
  ['soon', ''],
  ['', ''],
  [null, ''],
  [undefined, ''],
])('formats %o as "%s"', (value, text) => expect(formatTime(value, 'YYYY-MM-DD HH:mm')).toBe(text))

it.each([
  [undefined, false],
  ['soon', false],
  [formatTime(Date.now() - 60_000, 'YYYY-MM-DD HH:mm:ss'), true],
  [formatTime(Date.now() + 60_000, ' YYYY-MM-DD HH:mm:ss '), false],
  [new Date(Date.now() - 60_000).toISOString(), true],
  [new Date(Date.now() + 60_000), false],
  [Date.now() - 60_000, true],
])('a deadline of %s has passed: %s', (deadline, isOver) =>
  expect(isOverdue(deadline)).toBe(isOver),
)
