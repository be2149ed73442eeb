/*
 * Checks the functions that propose, limit, show and send the times of common homework, which are
 * kept in milliseconds. They all take the present as an argument, so no clock is faked. Most cases
 * turn on one rule: a reminder lies between the current minute and an hour before the deadline,
 * and where that leaves nothing, there is none.
 */
import { describe, expect, it } from 'vitest'
import {
  choosableTimes,
  chooseTime,
  newTimes,
  renewedTimes,
  sentReminder,
  shownDayTime,
  switchReminder,
  timesOfHomework,
} from './commonTimes'

const at = (text: string) => new Date(text).getTime()
/**
 * The 20 seconds show where a time is cut to the minute and where it isn't.
 */
const now = at('2026-03-05 14:37:20')
const fresh = newTimes(now)

// The short text has neither year nor seconds. 03/04 has passed this year and is read back as
// 2027, so it can stay short; 03/01 of this year can't.
it.each([
  ['2026-03-05 22:00:00', '今天星期四 22时00分'],
  ['2026-03-06 21:00:00', '03/06星期五 21时00分'],
  ['2027-03-04 08:00:00', '03/04星期四 08时00分'],
  // These would be read as other times.
  ['2026-03-01 08:00:00', '2026-03-01 08:00:00'],
  ['2026-03-06 23:59:59', '2026-03-06 23:59:59'],
])('shows %s as %s', (time, text) => {
  expect(shownDayTime(at(time), now)).toBe(text)
})

describe('a new deadline', () => {
  // At 14:37, a deadline of 15:37 allows a reminder at 14:37 exactly, the last that fits. A minute
  // earlier, the span would end before it begins.
  it.each([
    ['moves the reminder', {}, '2026-03-07 00:30', { enableReminder: true }],
    ['is too close for one', {}, '2026-03-05 15:36', { enableReminder: false }],
    ['is just far enough', {}, '2026-03-05 15:37', { enableReminder: true }],
    [
      'leaves it off when the teacher did not want it',
      { enableReminder: false, isReminderDeclined: true },
      '2026-03-07 00:30',
      { enableReminder: false },
    ],
  ])('%s', (_, changes, deadline, reminder) => {
    // The reminder starts at a time that suits none of the deadlines, so that its move to an hour
    // before them can be seen.
    const times = { ...fresh, remindTime: at('2026-03-06 07:00'), ...changes }
    const chosen = { ...times, ...chooseTime('deadline', times, at(deadline), now) }
    expect(chosen).toMatchObject({ deadline: at(deadline), ...reminder })
    const sent = reminder.enableReminder ? at(deadline) - 3_600_000 : null
    expect(sentReminder(chosen, now) && at(sentReminder(chosen, now)!)).toBe(sent)
  })

  it('cannot lie in the past', () => {
    const deadline = at('2026-03-05 14:37')
    // The result is the start of the current minute, not now itself, so the 20 seconds are gone.
    expect(chooseTime('deadline', fresh, now - 3_600_000, now)).toMatchObject({ deadline })
  })
})

it('offers reminders from now to an hour before the deadline', () => {
  expect(choosableTimes('reminder', { ...fresh, remindTime: at('2026-03-09 08:00') }, now)).toEqual(
    {
      min: at('2026-03-05 14:37'),
      max: at('2026-03-06 21:00'),
      time: at('2026-03-06 21:00'),
    },
  )
  // This leaves enableReminder on, so the null below comes from the missing span and not from the
  // switch.
  const close = { ...fresh, deadline: now }
  expect(switchReminder(close, true, now)).toBeUndefined()
  // The form was open until the deadline was near.
  expect(sentReminder(close, now)).toBeNull()
})

it.each([
  ['2026-03-06 08:00', {}, { enableReminder: true, isReminderDeclined: false }],
  [
    '2026-03-06 08:00',
    { enableReminder: false },
    { enableReminder: false, isReminderDeclined: true },
  ],
  ['2026-03-20 08:00', {}, { enableReminder: false, isReminderDeclined: false }],
])('a draft taken up at %s keeps its days, and gets a new reminder', (later, changes, reminder) => {
  const deadline = at('2026-03-06 22:00')
  const times = { ...fresh, deadline, publishTime: at('2026-03-05 20:00'), ...changes }
  const remindTime = at('2026-03-06 21:00')
  // The publish time stays although it has passed. On 20 March the deadline is over too: the
  // reminder goes off but doesn't count as declined, so a later deadline can bring it back.
  expect(renewedTimes(times, at(later))).toEqual({ ...times, remindTime, ...reminder })
})

it('reads the times of a homework, and a reminder only while there can be one', () => {
  const homework = { deadline: '2026-03-06T22:00:00', remindTime: '2026-03-05 08:00:00' }
  // The stored reminder of 08:00 has passed and is moved up to the current minute.
  expect(timesOfHomework(homework, now)).toEqual({ ...fresh, remindTime: at('2026-03-05 14:37') })
  expect(timesOfHomework(homework, at('2026-03-07 08:00'))).toMatchObject({
    deadline: fresh.deadline,
    enableReminder: false,
    isReminderDeclined: true,
  })
})

it('takes a deadline that is only a date for that day at the present time', () => {
  const { deadline } = timesOfHomework({ deadline: '2026-03-06' }, now)
  // The present time of day is taken with its seconds, unlike the limits of the pickers.
  expect(deadline).toBe(at('2026-03-06 14:37:20'))
})
