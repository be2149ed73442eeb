import dayjs from 'dayjs'
import { parseTime, type TimeValue } from '@/utils/text/time'

interface Schedule {
  /** 1: Monday, 7: Sunday. Empty: every day. */
  weekdays?: number[] | null
  /** When the first day opens. Empty: now. */
  publishTime?: TimeValue
}

/** The first `count` days of a check-in task that isn't published yet: 2026-03-05. */
export function scheduledDates(
  count: number,
  { weekdays, publishTime }: Schedule,
  now = Date.now(),
): string[] {
  const chosen = weekdays?.filter((weekday) => weekday >= 1 && weekday <= 7) ?? []
  const start = parseTime(publishTime || now)
  const dates: string[] = []
  for (
    let day = start.isValid() ? start : dayjs(now);
    dates.length < count;
    day = day.add(1, 'day')
  ) {
    if (!chosen.length || chosen.includes(day.day() || 7)) dates.push(day.format('YYYY-MM-DD'))
  }
  return dates
}
