import dayjs from 'dayjs'

/* The start of a task is in milliseconds, or null for "at once". */

/** Only the day changes. */
export function onDay(start: number | null, day: number, now: number): number {
  const date = dayjs(day)
  const time = dayjs(start ?? now)
  return date.hour(time.hour()).minute(time.minute()).second(time.second()).valueOf()
}

/** Only the time of day changes: 08:00. */
export function atTime(start: number | null, time: string, now: number): number {
  const [hour, minute] = time.split(':').map(Number)
  return dayjs(start ?? now)
    .startOf('day')
    .hour(hour)
    .minute(minute)
    .valueOf()
}
