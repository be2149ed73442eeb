// @vitest-environment node
import { expect, it } from 'vitest'
import { openingOn, scheduleDates, stateOfDay } from './schedule'

// The start, 2026-03-04, is a Wednesday. With Monday and Saturday chosen, the next days are
// therefore Saturday the 7th, Monday the 9th and Saturday the 14th.
it.each([
  [
    'the rest of today and then whole days',
    [1, 2, 3, 4, 5, 6, 7],
    2,
    ['03-04 18:30', '03-05 00:00'],
  ],
  ['the next chosen weekdays', [1, 6], 3, ['03-07 00:00', '03-09 00:00', '03-14 00:00']],
])('schedules %s', (_, weekdays, count, openings) => {
  const days = scheduleDates('2026-03-04 18:30:00', weekdays, count)
  expect(days.map(({ openTime }) => openTime)).toEqual(openings.map((time) => `2026-${time}:00`))
})

// The first state is with late check-ins allowed, the second without. The day ends a month, so the
// late deadline has to roll over to March 1.
it.each([
  ['2026-02-27 23:59:59', 'NOT_OPEN', 'NOT_OPEN'],
  ['2026-02-28 00:00:00', 'SUBMIT', 'SUBMIT'],
  ['2026-02-28 23:59:59', 'SUBMIT', 'SUBMIT'],
  ['2026-03-01 00:00:00', 'LATE', 'CLOSED'],
  ['2026-03-02 00:00:00', 'CLOSED', 'CLOSED'],
])(
  'takes check-ins for a day and, if late ones are allowed, for 24 hours more: %s',
  (now, ...states) => {
    const day = openingOn('2026-02-28')
    expect([true, false].map((allowLate) => stateOfDay(day, allowLate, now))).toEqual(states)
  },
)
