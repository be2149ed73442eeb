import { describe, expect, it } from 'vitest'
import { daysIn } from './dayTimeWheels'
import {
  choosableTimes,
  chooseTime,
  publishAtOnce,
  refitReminder,
  reminderWindow,
  timeToChoose,
  toggleDeadline,
  toggleReminder,
  type HomeworkTimes,
} from './homeworkTimes'
import { atOnce, formatServiceTime } from './timeTexts'

const at = (text: string) => new Date(text).getTime()
const moment = { now: at('2025-03-07 09:45:20') }
const times: HomeworkTimes = {
  publishTime: atOnce,
  deadlineTime: '2025-03-08 22:00:00',
  reminderEnabled: true,
  reminderTime: '2025-03-08 07:30:00',
}
const off = { reminderEnabled: false, reminderTime: '' }

describe('a reminder', () => {
  it.each([
    ['from now to an hour before the deadline', {}, '03-07 09:45', '03-08 21:00'],
    [
      'from the publish time on',
      { publishTime: '2025-03-08 08:00:00' },
      '03-08 08:00',
      '03-08 21:00',
    ],
    [
      'never, close to the deadline',
      { deadlineTime: '2025-03-07 10:30:00' },
      '03-07 09:45',
      '03-07 09:45',
    ],
    [
      'never, published too late',
      { publishTime: '2025-03-09 08:00:00' },
      '03-08 22:00',
      '03-08 22:00',
    ],
    ['never, without a deadline', { deadlineTime: '' }, '03-07 09:45', '03-07 09:45'],
  ])('can come %s', (_, changes, min, max) => {
    const span = reminderWindow({ ...times, ...changes }, moment)
    expect(span).toEqual({ min: at(`2025-${min}`), max: at(`2025-${max}`) })
  })

  it('doesn’t wait for the publish time of what pupils have already', () => {
    const scheduled = { ...times, publishTime: '2025-03-08 08:00:00' }
    expect(reminderWindow(scheduled, { ...moment, isPublished: true }).min).toBe(
      at('2025-03-07 09:45'),
    )
  })

  it.each([
    ['', { changes: off, notice: 'noDeadline' }],
    ['2025-03-07 10:45:00', { changes: off, notice: 'tooClose' }],
    [
      '2025-03-08 22:00:00',
      { changes: { reminderEnabled: true, reminderTime: '2025-03-08 21:00:00' } },
    ],
  ])('is switched on with the deadline "%s"', (deadlineTime, change) => {
    expect(toggleReminder({ ...times, ...off, deadlineTime }, true, moment)).toEqual(change)
  })

  it.each([
    ['stays while it fits', {}, {}],
    [
      'moves behind the publish time',
      { publishTime: '2025-03-08 08:00:00' },
      { reminderTime: '2025-03-08 21:00:00' },
    ],
    ['is off without a deadline', { deadlineTime: '' }, off],
    ['stays off', { reminderEnabled: false }, off],
  ])('%s', (_, given, changes) => {
    expect(refitReminder({ ...times, ...given }, moment)).toEqual({ changes })
  })
})

describe('a chosen time', () => {
  const choose = (...args: [Parameters<typeof chooseTime>[1], string, isPublished?: boolean]) =>
    chooseTime(times, args[0], at(args[1]), { ...moment, isPublished: args[2] })

  it('moves the reminder along only if it must', () => {
    const deadlineTime = '2025-03-09 22:00:00'
    expect(choose('deadline', deadlineTime)).toEqual({ changes: { deadlineTime } })
    expect(choose('deadline', deadlineTime, true)).toEqual({
      changes: { deadlineTime, reminderTime: '2025-03-09 21:00:00' },
    })
    expect(choose('deadline', '2025-03-07 10:00:00')).toEqual({
      changes: { deadlineTime: '2025-03-07 10:00:00', ...off },
      notice: 'switchedOff',
    })
    expect(choose('publish', '2025-03-08 08:00:00').changes).toEqual({
      publishTime: '2025-03-08 08:00:00',
      reminderTime: '2025-03-08 21:00:00',
    })
    expect(publishAtOnce(times, moment)).toEqual({ changes: { publishTime: atOnce } })
  })

  it('is never in the past, and a reminder never outside its window', () => {
    const { changes } = choose('publish', '2025-03-07 09:40:00')
    expect(changes.publishTime).toBe('2025-03-07 09:45:00')
    expect(choose('reminder', '2025-03-09 08:00:00').changes.reminderTime).toBe(
      '2025-03-08 21:00:00',
    )
  })
})

it('offers a year of days, beginning now', () => {
  const span = choosableTimes('deadline', times, moment)
  expect(daysIn(span)).toHaveLength(365)
  expect(formatServiceTime(span.min)).toBe('2025-03-07 09:45:00')
  expect(timeToChoose('publish', times, moment)).toBe(moment.now)
  expect(timeToChoose('deadline', { ...times, deadlineTime: '2025-03-01 08:00:00' }, moment)).toBe(
    span.min,
  )
})

it('proposes tomorrow evening as the deadline, also at the end of a month', () => {
  const deadlineTime = '2025-04-01 22:00:00'
  expect(toggleDeadline(true, at('2025-03-31 23:59'))).toEqual({ deadlineTime })
  expect(toggleDeadline(false, moment.now)).toEqual({ deadlineTime: '', ...off })
})
