/*
 * Checks which dates a task gets from its count, weekdays and start, with a fixed evening as the
 * present.
 */
import { expect, it } from 'vitest'
import { scheduledDates } from './scheduledDates'

/** A Wednesday. */
const now = new Date(2026, 2, 4, 20, 15).getTime()

// 8 March is a Sunday, so a start there with Mondays and Wednesdays chosen first meets the 9th.
// Weekdays outside 1 to 7 are dropped, which here leaves none chosen and so means every day.
it.each([
  { title: 'now, on every day', count: 2, dates: ['2026-03-04', '2026-03-05'] },
  {
    title: 'at the weekend',
    count: 3,
    weekdays: [6, 7],
    dates: ['2026-03-07', '2026-03-08', '2026-03-14'],
  },
  {
    title: 'from a Sunday on, but not on Sundays',
    count: 1,
    weekdays: [1, 3],
    publishTime: new Date(2026, 2, 8).getTime(),
    dates: ['2026-03-09'],
  },
  {
    title: 'from a time as text',
    count: 1,
    publishTime: '2026-02-28 08:00',
    dates: ['2026-02-28'],
  },
  { title: 'from an unreadable time', count: 1, publishTime: '明天', dates: ['2026-03-04'] },
  { title: 'on weekdays that do not exist', count: 1, weekdays: [0, 8], dates: ['2026-03-04'] },
  { title: 'without days', count: 0, dates: [] },
])('schedules a task $title', ({ count, dates, ...schedule }) => {
  expect(scheduledDates(count, schedule, now)).toEqual(dates)
})
