/*
 * Checks that choosing a day leaves the time of the start alone and the reverse, with now taking
 * the place of a null start.
 */
import { expect, it } from 'vitest'
import { atTime, onDay } from './startTime'

const at = (text: string) => new Date(text).getTime()
const now = at('2026-03-05 09:45:20')
const start = at('2026-03-10 07:30')

// onDay carries over the seconds of now, while atTime counts from midnight and so ends on 0
// seconds.
it.each([
  [
    'a day for "at once" keeps the present time',
    onDay(null, at('2026-03-07'), now),
    '2026-03-07 09:45:20',
  ],
  ['a day keeps the time of the start', onDay(start, at('2026-03-07'), now), '2026-03-07 07:30'],
  ['a time for "at once" is today', atTime(null, '06:05', now), '2026-03-05 06:05'],
  ['a time keeps the day of the start', atTime(start, '06:05', now), '2026-03-10 06:05'],
])('%s', (_, time, expected) => {
  expect(time).toBe(at(expected))
})
