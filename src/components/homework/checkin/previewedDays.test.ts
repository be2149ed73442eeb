/*
 * Checks which days are previewed for a check-in task. Each row changes some of the default
 * settings, which are 21 days on every weekday from publishing on, and lists the dates expected as
 * seen from Wednesday, 4 March 2026.
 */
import { expect, it } from 'vitest'
import { newClockSettings, type ClockSettings } from './checkinForm'
import { previewedDays } from './previewedDays'

const wednesday = new Date(2026, 2, 4, 18, 30).getTime()
const sunday = new Date(2026, 2, 8, 7).getTime()

// `atLeast` raises a target of 0 to one day: from Sunday, 8 March, the first chosen weekday is
// Monday the 9th. Weekday 9 is dropped, which leaves no choice at all, and then every day counts.
it.each<[string, Partial<ClockSettings>, number, string[]]>([
  ['at once', { targetDays: 2 }, 0, ['2026-03-04', '2026-03-05']],
  [
    'on weekends',
    { targetDays: 3, weekdays: [6, 7] },
    0,
    ['2026-03-07', '2026-03-08', '2026-03-14'],
  ],
  ['from a later day on', { targetDays: 1, publishTime: sunday }, 0, ['2026-03-08']],
  ['at least once', { targetDays: 0, weekdays: [1, 3], publishTime: sunday }, 1, ['2026-03-09']],
  ['never', { targetDays: 0 }, 0, []],
  ['on weekdays that do not exist', { targetDays: 1, weekdays: [9] }, 0, ['2026-03-04']],
])('previews a task that runs %s', (_, settings, atLeast, dates) => {
  const clockSettings = { ...newClockSettings(), ...settings }
  const days = previewedDays({ clockSettings }, wednesday, atLeast)
  expect(days.map(({ checkinDate }) => checkinDate)).toEqual(dates)
})

it('closes a day at midnight, also for those who are late', () => {
  const clockSettings = { ...newClockSettings(), targetDays: 1 }
  expect(previewedDays({ clockSettings, allowLateSubmit: true }, wednesday)).toEqual([
    {
      id: 'preview-day-1',
      checkinDate: '2026-03-04',
      deadlineTime: '2026-03-04 23:59:59',
      lateDeadlineTime: '2026-03-04 23:59:59',
      dayIndex: 1,
    },
  ])
})
