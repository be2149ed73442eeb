/*
 * Walks the calendar from the publish time, or from `now` without a valid one, and collects the
 * days on chosen weekdays until there are enough.
 */
import dayjs from 'dayjs'
import type { CheckinDay } from '@/api/checkin/checkinRecords'
import { parseTime } from '@/utils/text/time'
import { everyWeekday, type CheckinForm } from './checkinForm'

type PreviewedDay = Required<
  Pick<CheckinDay, 'id' | 'checkinDate' | 'deadlineTime' | 'lateDeadlineTime' | 'dayIndex'>
>

/** The days of a task that is not published yet, at least as many as `atLeast`. */
export function previewedDays(
  {
    clockSettings,
    allowLateSubmit,
  }: Partial<Pick<CheckinForm, 'clockSettings' | 'allowLateSubmit'>>,
  now: number,
  atLeast = 0,
): PreviewedDay[] {
  const { targetDays, publishTime, weekdays } = clockSettings ?? {}
  const count = Math.max(atLeast, Number(targetDays) || 0)
  // Drops numbers outside 1 to 7. If only a 9 were left in the choice, no day would match and the
  // loop below, which ends only with enough days, would run forever.
  const chosen = everyWeekday.filter((weekday) => weekdays?.includes(weekday))
  const start = parseTime(publishTime || now)
  const days: PreviewedDay[] = []
  for (
    let day = start.isValid() ? start : dayjs(now);
    days.length < count;
    day = day.add(1, 'day')
  ) {
    // dayjs counts Sunday as 0, the settings as 7. An empty choice lets every day through.
    if (chosen.length && !chosen.includes(day.day() || 7)) continue
    const checkinDate = day.format('YYYY-MM-DD')
    const deadlineTime = `${checkinDate} 23:59:59`
    const dayIndex = days.length + 1
    days.push({
      id: `preview-day-${dayIndex}`,
      checkinDate,
      deadlineTime,
      lateDeadlineTime: allowLateSubmit ? deadlineTime : null,
      dayIndex,
    })
  }
  return days
}
