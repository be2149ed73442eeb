/*
 * Checks that each form a time can arrive in gives the same local time, and that a missing or
 * unreadable one is empty and never late.
 */
import { expect, it } from 'vitest'
import { deadlineState, formatTime } from './time'

/**
 * Months count from 0, so this is 1 March.
 */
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

// A full minute either side of now outweighs the test's own running time and the milliseconds that
// the template drops.
it.each([
  [undefined, 'ear'],
  ['soon', 'ear'],
  [formatTime(Date.now() - 60_000, 'YYYY-MM-DD HH:mm:ss'), 'late'],
  [formatTime(Date.now() + 60_000, ' YYYY-MM-DD HH:mm:ss '), 'ear'],
  [new Date(Date.now() - 60_000).toISOString(), 'late'],
  [new Date(Date.now() + 60_000), 'ear'],
  [Date.now() - 60_000, 'late'],
])('a deadline of %s is "%s"', (deadline, state) => expect(deadlineState(deadline)).toBe(state))
