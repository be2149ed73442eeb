import type { CheckinDay } from '@/api/checkin/checkinRecords'
import { day } from '@service/core/clock'

/* Dates are 2026-03-05, times 2026-03-05 08:00:00, both local. As texts they sort by time. */

/** Of one task. */
export const mostDays = 150

export interface ScheduledDate {
  date: string
  openTime: string
}

export const dateAfter = (date: string, days = 1) =>
  new Date(Date.parse(date) + days * day).toISOString().slice(0, 10)

/** 1: Monday, 7: Sunday. */
export const weekdayOf = (date: string) => new Date(date).getUTCDay() || 7

/** The first day opens at the start if that lies on it, every other one at midnight. */
export function scheduleDates(start: string, weekdays: number[], count: number): ScheduledDate[] {
  const days: ScheduledDate[] = []
  for (let date = start.slice(0, 10); days.length < count; date = dateAfter(date)) {
    if (weekdays.includes(weekdayOf(date))) days.push(openingOn(date, start))
  }
  return days
}

export function openingOn(date: string, start = ''): ScheduledDate {
  const midnight = `${date} 00:00:00`
  return { date, openTime: start > midnight ? start : midnight }
}

export const deadlineOf = (date: string) => `${date} 23:59:59`

/** Pupils may hand in for another 24 hours. */
export const lateDeadlineOf = (date: string) => deadlineOf(dateAfter(date))

export function stateOfDay(
  { date, openTime }: ScheduledDate,
  allowLateSubmit: boolean,
  now: string,
): NonNullable<CheckinDay['submitAction']> {
  if (now < openTime) return 'NOT_OPEN'
  if (now <= deadlineOf(date)) return 'SUBMIT'
  return allowLateSubmit && now <= lateDeadlineOf(date) ? 'LATE' : 'CLOSED'
}
