/*
 * Checks how publish times, deadlines and reminders are proposed, limited and accepted. The clock
 * is set before each test, and the expected texts rest on it unless a test sets its own.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  choosableTimes,
  chooseTime,
  nextFullHour,
  proposedReminder,
  shownTime,
  tomorrowEvening,
} from './publishTimes'

beforeEach(() => {
  vi.useFakeTimers()
  // The 20 seconds are there to be cut off: where a reminder falls on now, 14:37:00 is expected.
  vi.setSystemTime(new Date(2026, 2, 5, 14, 37, 20))
})

it('shows a time with its weekday', () => {
  expect(shownTime('2026-03-01 08:05:00')).toBe('2026-03-01 周日 08:05')
})

// An hour is added and the minutes are cut, so 23:10 becomes 00:10 and then 00:00 of the next day.
it.each([
  { at: [14, 37], proposed: '2026-03-05 15:00:00' },
  { at: [23, 10], proposed: '2026-03-06 00:00:00' },
])('at $at publishing is proposed for $proposed', ({ at: [hour, minute], proposed }) => {
  vi.setSystemTime(new Date(2026, 2, 5, hour, minute))
  expect(nextFullHour()).toBe(proposed)
})

it('proposes tomorrow evening as the deadline, also at the end of a month', () => {
  vi.setSystemTime(new Date(2026, 2, 31, 23, 59))
  expect(tomorrowEvening()).toBe('2026-04-01 22:00:00')
})

// An hour before 15:07 is 14:07, which has passed, so now is proposed instead. `last` is a minute
// before the deadline. For 14:38 that is 14:37, which isn't after now, so the range is empty
// although a reminder is still proposed.
it.each([
  { deadline: '2026-03-06 22:00:00', reminder: '2026-03-06 21:00:00', last: '2026-03-06 21:59' },
  { deadline: '2026-03-05 15:07:00', reminder: '2026-03-05 14:37:00', last: '2026-03-05 15:06' },
  // The time stays at now, which is the only choice.
  { deadline: '2026-03-05 14:38:00', reminder: '2026-03-05 14:37:00', last: undefined },
  { deadline: '2026-03-05 14:37:00', reminder: undefined, last: undefined },
  { deadline: '2026-03-04 08:00:00', reminder: undefined, last: undefined },
])('a deadline at $deadline: reminder at $reminder', ({ deadline, reminder, last }) => {
  expect(proposedReminder(deadline)).toBe(reminder)
  const times = { publishTime: '', deadline, remindTime: '' }
  // `last &&` lets undefined through, so rows without a range expect no `max`.
  expect(choosableTimes('remindTime', times)?.max).toBe(last && new Date(last).getTime())
})

const times = {
  publishTime: '',
  deadline: '2026-03-06 22:00:00',
  remindTime: '2026-03-06 21:00:00',
}
// A deadline of 21:01 leaves the reminder at 21:00 alone. One of 21:00 equals it, which is already
// too late for a reminder, so the reminder is cleared.
it.each([
  { kind: 'publishTime', time: '2026-03-09 08:00:00', changes: {}, notice: undefined },
  { kind: 'deadline', time: '2026-03-06 21:01:00', changes: {}, notice: undefined },
  {
    kind: 'deadline',
    time: '2026-03-06 21:00:00',
    changes: { remindTime: '' },
    notice: '催交时间需早于截止时间，已关闭系统催交',
  },
  { kind: 'remindTime', time: '2026-03-06 21:59:00', changes: {}, notice: undefined },
] as const)('$kind $time is taken: $notice', ({ kind, time, changes, notice }) => {
  const result = chooseTime(times, kind, new Date(time).getTime())
  expect(result).toEqual({ changes: { [kind]: time, ...changes }, notice })
})

// The changes are empty, so the reminder she had before stays.
it('refuses a reminder that is not before the deadline', () => {
  expect(chooseTime(times, 'remindTime', new Date(times.deadline).getTime())).toEqual({
    changes: {},
    notice: '系统催交时间需早于提交截止时间',
  })
})
