/*
 * Checks when previewed days open, close and take late check-ins, and which status of the task
 * follows from the first and last of them, with the present fixed at 4 March 2026, 18:30.
 */
import { expect, it } from 'vitest'
import { previewedDays, previewedStatus } from './previewedDays'

/** A Wednesday. */
const now = new Date(2026, 2, 4, 18, 30).getTime()
const everyDay = [1, 2, 3, 4, 5, 6, 7]
/**
 * Days below 1 reach back into February: at(-3) is 25 February, a week before now.
 */
const at = (day: number, hour = 0) => new Date(2026, 2, day, hour).getTime()

// With a start on the 2nd, that day took late check-ins until the end of the 3rd and is closed,
// the 3rd takes them until tonight, and today is open.
it.each([
  ['at once', null, everyDay, ['SUBMIT', 'NOT_OPEN', 'NOT_OPEN'], 'IN_PROGRESS'],
  ['at once, on Saturdays', null, [6], ['NOT_OPEN', 'NOT_OPEN', 'NOT_OPEN'], 'NOT_STARTED'],
  ['this evening', at(4, 20), everyDay, ['NOT_OPEN', 'NOT_OPEN', 'NOT_OPEN'], 'NOT_STARTED'],
  ['two days ago', at(2, 7), everyDay, ['CLOSED', 'LATE', 'SUBMIT'], 'IN_PROGRESS'],
  ['a week ago', at(-3), everyDay, ['CLOSED', 'CLOSED', 'CLOSED'], 'FINISHED'],
])('opens the days of a task that starts %s', (_, publishTime, weekdays, states, status) => {
  const clockSettings = { targetDays: 3, weekdays, publishTime, endDate: '' }
  const days = previewedDays({ clockSettings, allowLateSubmit: true }, 0, now)
  expect(days.map(({ submitAction }) => submitAction)).toEqual(states)
  expect(previewedStatus(days)).toBe(status)
})

it('closes a day at midnight, and a day later for those who are late', () => {
  const clockSettings = { targetDays: 0, weekdays: [1], publishTime: null, endDate: '' }
  expect(previewedDays({ clockSettings }, 0, now)).toEqual([])
  // The minimum of 1 outweighs the targetDays of 0; the first Monday after now is the 9th.
  expect(previewedDays({ clockSettings, allowLateSubmit: true }, 1, now)).toEqual([
    {
      id: 'preview-day-1',
      checkinDate: '2026-03-09',
      deadlineTime: '2026-03-09 23:59:59',
      lateDeadlineTime: '2026-03-10 23:59:59',
      submitAction: 'NOT_OPEN',
      dayIndex: 1,
    },
  ])
})
