import dayjs from 'dayjs'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'
import { weekdayOf, type WeekdayName } from './timeTexts'

/** The values of the three wheels: the midnight that begins the day, the hour, the minute. */
export const wheelsAt = (time: number): number[] => [
  dayOf(time),
  dayjs(time).hour(),
  dayjs(time).minute(),
]

export const timeAt = ([day, hour, minute]: number[]) =>
  dayjs(day).hour(hour).minute(minute).valueOf()

const dayOf = (time: number) => dayjs(time).startOf('day').valueOf()

/** Both ends included, and never empty. */
const numbers = (from: number, to: number) =>
  Array.from({ length: Math.max(to - from, 0) + 1 }, (_, index) => from + index)

export function daysIn({ min, max }: TimeSpan): number[] {
  const first = dayjs(min).startOf('day')
  const last = dayjs(max).startOf('day')
  return numbers(0, last.diff(first, 'day')).map((days) => first.add(days, 'day').valueOf())
}

export const hoursOn = (day: number, { min, max }: TimeSpan) =>
  numbers(day === dayOf(min) ? dayjs(min).hour() : 0, day === dayOf(max) ? dayjs(max).hour() : 23)

export function minutesIn(day: number, hour: number, { min, max }: TimeSpan): number[] {
  const has = (time: number) => day === dayOf(time) && hour === dayjs(time).hour()
  return numbers(has(min) ? dayjs(min).minute() : 0, has(max) ? dayjs(max).minute() : 59)
}

/** Each wheel keeps its value if that is still there, else it turns to its first one. */
export function fitWheels([day, hour, minute]: number[], span: TimeSpan): number[] {
  const keep = (value: number, offered: number[]) => (offered.includes(value) ? value : offered[0])
  const fittedDay = keep(day, daysIn(span))
  const fittedHour = keep(hour, hoursOn(fittedDay, span))
  return [fittedDay, fittedHour, keep(minute, minutesIn(fittedDay, fittedHour, span))]
}

/** 今天 周五, 03/08 周六 */
export const dayText = (day: number, now: number, name?: WeekdayName) =>
  `${day === dayOf(now) ? '今天' : dayjs(day).format('MM/DD')} ${weekdayOf(day, name)}`
