import dayjs, { type Dayjs } from 'dayjs'
import { formatServiceTime, weekdayOf } from '@/components/homework/times/timeTexts'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'
import { formatTime, parseTime } from '@/utils/text/time'

/** Texts such as "2026-03-05 08:00:00". Empty: published at once, never closed, no reminder. */
export interface PublishTimes {
  publishTime: string
  deadline: string
  remindTime: string
}

export type TimeKind = keyof PublishTimes

const currentMinute = () => dayjs().startOf('minute')
const timeText = (time: Dayjs) => formatServiceTime(time.valueOf())

/** 2026-03-05 周四 08:00 */
export const shownTime = (text: string) =>
  formatTime(text, `YYYY-MM-DD ${weekdayOf(parseTime(text).valueOf())} HH:mm`)

export const nextFullHour = () => timeText(dayjs().add(1, 'hour').startOf('hour'))

export const tomorrowEvening = () => timeText(dayjs().add(1, 'day').hour(22).startOf('hour'))

/** An hour before the deadline, or now if that has passed; undefined once the deadline has too. */
export function proposedReminder(deadline: string): string | undefined {
  const end = parseTime(deadline)
  const now = currentMinute()
  if (!now.isBefore(end)) return undefined
  const hourBefore = end.subtract(1, 'hour')
  return timeText(hourBefore.isAfter(now) ? hourBefore : now)
}

/** The selectable range for a time; undefined when it is empty. */
export function choosableTimes(kind: TimeKind, { deadline }: PublishTimes): TimeSpan | undefined {
  const min = currentMinute()
  const max = kind === 'remindTime' ? parseTime(deadline).subtract(1, 'minute') : min.add(1, 'year')
  return max.isAfter(min) ? { min: min.valueOf(), max: max.valueOf() } : undefined
}

/** The changes that follow from choosing a time, and a notice to show, if any. */
export function chooseTime(
  times: PublishTimes,
  kind: TimeKind,
  time: number,
): { changes: Partial<PublishTimes>; notice?: string } {
  const changes = { [kind]: timeText(dayjs(time)) }
  if (kind === 'remindTime' && time >= parseTime(times.deadline).valueOf()) {
    return { changes: {}, notice: '系统催交时间需早于提交截止时间' }
  }
  if (kind === 'deadline' && times.remindTime && parseTime(times.remindTime).valueOf() >= time) {
    const notice = '催交时间需早于截止时间，已关闭系统催交'
    return { changes: { ...changes, remindTime: '' }, notice }
  }
  return { changes }
}
