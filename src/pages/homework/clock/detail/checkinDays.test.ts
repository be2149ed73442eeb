/*
 * Checks the functions that choose, cut and describe the days of a check-in task, without a page
 * or a service. Most cases use daysWith, which numbers the days from 1 and makes the first ones
 * CLOSED and the rest NOT_OPEN, so an expected id is also a position.
 */
import { expect, it } from 'vitest'
import type { CheckinDay } from '@/api/checkin/checkinRecords'
import { attendance, daysOnCard, dayToFollow, dayToShow, rowWith, weekdayText } from './checkinDays'

const daysWith = (count: number, opened: number) =>
  Array.from({ length: count }, (_, index): CheckinDay => ({
    id: String(index + 1),
    checkinDate: `2026-03-${String(index + 1).padStart(2, '0')}`,
    submitAction: index < opened ? 'CLOSED' : 'NOT_OPEN',
  }))
const ids = (days: CheckinDay[]) => days.map(({ id }) => Number(id))

// Day 9 is at index 8, so the row ends at 9 and the slice from 4 gives 5 to 9. Day 3 would end the
// row at 3, which is raised to 5.
it.each([
  { days: 12, chosen: '9', row: [5, 6, 7, 8, 9] },
  { days: 12, chosen: '3', row: [1, 2, 3, 4, 5] },
  { days: 12, chosen: undefined, row: [1, 2, 3, 4, 5] },
  { days: 3, chosen: '3', row: [1, 2, 3] },
])('shows of $days days with day $chosen: $row', ({ days, chosen, row }) => {
  expect(ids(rowWith(daysWith(days, 0), chosen))).toEqual(row)
})

it.each([
  { title: 'the chosen one', opened: 4, chosen: '2', shown: '2' },
  { title: 'the latest, when the chosen one is gone', opened: 4, chosen: '99', shown: '4' },
  { title: 'the first, when none has opened', opened: 0, chosen: undefined, shown: '1' },
])('opens with $title', ({ opened, chosen, shown }) => {
  expect(dayToShow(daysWith(6, opened), chosen)?.id).toBe(shown)
})

it.each([
  { title: 'the latest one, which another has followed', chosen: '4', shown: '5' },
  { title: 'an earlier one, which stays', chosen: '2', shown: '2' },
])('shows after a night, to who has looked at $title', ({ chosen, shown }) => {
  // Four of six days were open before the night and five are now, so 4 was the latest and leads on
  // to 5.
  expect(dayToFollow(daysWith(6, 5), daysWith(6, 4), chosen)?.id).toBe(shown)
})

it('counts the pupils of a day that has opened, also when the service leaves a count out', () => {
  const [opened, later] = daysWith(2, 1)
  expect(attendance({ ...opened, notSubmittedCount: 42 })).toBe('0/42')
  expect(attendance(later)).toBe('未开始')
})

it('tells the card of a task how many have checked in on its latest day', () => {
  const [first, second, later] = daysWith(3, 2)
  // 28 + 14 makes 42, and 28 / 42 is 66.7 percent, rounded to 67%.
  const days = [first, { ...second, submittedCount: 28, notSubmittedCount: 14 }, later]
  const counts = { latestDaySubmitted: 28, latestDayTotal: 42, latestDayRate: '67%' }
  expect(daysOnCard(days)).toEqual({ scheduledDays: 3, ...counts })
  // Without an opened day the total is 0, and the three fields of the latest day are left out.
  expect(daysOnCard([later])).toEqual({ scheduledDays: 1 })
})

it('names weekdays, and today', () => {
  // Months count from 0, so this is 4 March, a minute before midnight in local time.
  const now = new Date(2026, 2, 4, 23, 59).getTime()
  expect(
    ['2026-03-04', '2026-03-05', '2026-03-08', '', null].map((date) => weekdayText(date, now)),
  ).toEqual(['今天', '周四', '周日', '', ''])
})
