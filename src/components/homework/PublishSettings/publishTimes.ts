import { formatDate, timeOf } from '@/utils/text/date'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'

/** Texts such as "2026-03-05 08:00:00". Empty: published at once, never closed, no reminder. */
export interface PublishTimes {
  publishTime: string
  deadline: string
  remindTime: string
}

export type TimeKind = keyof PublishTimes

const minute = 60_000
const hour = 60 * minute

/** Seconds don't count anywhere here. */
const now = () => new Date().setSeconds(0, 0)
const timeText = (time: number) => formatDate(time, 'yyyy-mm-dd hh:MM:ss')

/** 2026-03-05 周四 08:00 */
export function shownTime(text: string): string {
  const weekday = '日一二三四五六'[new Date(timeOf(text)).getDay()]
  return `${formatDate(text, 'yyyy-mm-dd')} 周${weekday} ${formatDate(text, 'hh:MM')}`
}

export const nextFullHour = () => timeText(new Date().setHours(new Date().getHours() + 1, 0, 0, 0))

export function tomorrowEvening(): string {
  const date = new Date()
  date.setDate(date.getDate() + 1)
  return timeText(date.setHours(22, 0, 0, 0))
}

/** An hour before the deadline, or now when that has passed; nothing when it is too late. */
export function proposedReminder(deadline: string): string | undefined {
  const time = Math.max(timeOf(deadline) - hour, now())
  return time < timeOf(deadline) ? timeText(time) : undefined
}

/** What can be chosen for a time; nothing when there is no minute left. */
export function choosableTimes(kind: TimeKind, { deadline }: PublishTimes): TimeSpan | undefined {
  const min = now()
  const inOneYear = new Date(min).setFullYear(new Date(min).getFullYear() + 1)
  const max = kind === 'remindTime' ? timeOf(deadline) - minute : inOneYear
  return max > min ? { min, max } : undefined
}

/** What choosing a time changes, and what the teacher must be told about it. */
export function chooseTime(
  times: PublishTimes,
  kind: TimeKind,
  time: number,
): { changes: Partial<PublishTimes>; notice?: string } {
  const changes = { [kind]: timeText(time) }
  if (kind === 'remindTime' && time >= timeOf(times.deadline)) {
    return { changes: {}, notice: '系统催交时间需早于提交截止时间' }
  }
  if (kind === 'deadline' && times.remindTime && timeOf(times.remindTime) >= time) {
    const notice = '催交时间需早于截止时间，已关闭系统催交'
    return { changes: { ...changes, remindTime: '' }, notice }
  }
  return { changes }
}
