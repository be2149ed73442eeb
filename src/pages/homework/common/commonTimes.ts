import dayjs from 'dayjs'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'
import { clamp, hour, withinYear, type TimeKind } from '@/components/homework/times/homeworkTimes'
import {
  currentMinute,
  formatServiceTime,
  parseDisplayTime,
  shownMoment,
} from '@/components/homework/times/timeTexts'

/** When homework that the teacher reads opens, closes and reminds. In milliseconds. */
export interface CommonTimes {
  /** Null: at once. */
  publishTime: number | null
  deadline: number
  enableReminder: boolean
  remindTime: number
  /** The teacher has switched it off, so a new deadline doesn't switch it on. */
  isReminderDeclined: boolean
}

export function newTimes(now: number): CommonTimes {
  const deadline = dayjs(now).add(1, 'day').hour(22).startOf('hour').valueOf()
  return {
    publishTime: null,
    deadline,
    enableReminder: true,
    remindTime: deadline - hour,
    isReminderDeclined: false,
  }
}

/** From now to an hour before the deadline; nothing once that has passed. */
export function reminderSpan(deadline: number, now: number): TimeSpan | undefined {
  const span = { min: currentMinute(now), max: deadline - hour }
  return span.min <= span.max ? span : undefined
}

/** What a time can be changed to, and where the picker begins. */
export function choosableTimes(kind: TimeKind, times: CommonTimes, now: number) {
  const { publishTime, deadline, remindTime } = times
  const reminders = kind === 'reminder' && reminderSpan(deadline, now)
  const span = reminders || withinYear(now)
  const time = { publish: publishTime ?? now, deadline, reminder: remindTime }[kind]
  return { ...span, time: clamp(time, span) }
}

/** The picker may have been open for a while, so a time that has passed becomes the present one. */
export function chooseTime(
  kind: TimeKind,
  times: CommonTimes,
  time: number,
  now: number,
): Partial<CommonTimes> {
  const chosen = Math.max(time, currentMinute(now))
  if (kind === 'publish') return { publishTime: chosen }
  const deadline = kind === 'deadline' ? chosen : times.deadline
  const span = reminderSpan(deadline, now)
  if (kind === 'reminder') return span ? { remindTime: clamp(time, span) } : {}
  return span
    ? { deadline, enableReminder: !times.isReminderDeclined, remindTime: span.max }
    : { deadline, enableReminder: false }
}

/** Undefined when the deadline is too close for a reminder. */
export function switchReminder(
  { deadline }: CommonTimes,
  on: boolean,
  now: number,
): Partial<CommonTimes> | undefined {
  if (!on) return { enableReminder: false, isReminderDeclined: true }
  const span = reminderSpan(deadline, now)
  return span && { enableReminder: true, isReminderDeclined: false, remindTime: span.max }
}

/** What the service is told of the reminder. The form may have been open for a while. */
export function sentReminder({ enableReminder, deadline, remindTime }: CommonTimes, now: number) {
  const span = reminderSpan(deadline, now)
  return enableReminder && span ? formatServiceTime(clamp(remindTime, span)) : null
}

/** 今天星期四 22时00分, 03/06星期五 21时00分; in full where that would be read as another time. */
export function shownDayTime(time: number, now: number): string {
  const text = shownMoment(time, '星期')
  const isToday = dayjs(time).isSame(now, 'day')
  const short = isToday ? text.replace(/^\S{5}/, '今天') : text
  return parseDisplayTime(short, now) === time ? short : formatServiceTime(time)
}

/** Of a draft that may be old: its days stay, the reminder is proposed anew. */
export function renewedTimes(times: CommonTimes, now: number): CommonTimes {
  const canRemind = reminderSpan(times.deadline, now) !== undefined
  return {
    ...times,
    enableReminder: canRemind && times.enableReminder,
    remindTime: times.deadline - hour,
    isReminderDeclined: canRemind && !times.enableReminder,
  }
}

interface ServiceTimes {
  publishTime?: string | null
  deadline?: string | null
  remindTime?: string | null
}

export function timesOfHomework(homework: ServiceTimes, now: number): CommonTimes {
  const read = (text?: string | null) => {
    if (!text) return undefined
    // At midnight, a deadline that is only a date would come a day early.
    const isDate = /^\d{4}-\d{1,2}-\d{1,2}$/.test(text)
    return parseDisplayTime(isDate ? `${text} ${dayjs(now).format('HH:mm:ss')}` : text, now)
  }
  const deadline = read(homework.deadline) ?? newTimes(now).deadline
  const span = reminderSpan(deadline, now)
  const remindTime = read(homework.remindTime)
  const enableReminder = remindTime !== undefined && span !== undefined
  return {
    publishTime: read(homework.publishTime) ?? null,
    deadline,
    enableReminder,
    remindTime: enableReminder ? clamp(remindTime, span) : deadline - hour,
    isReminderDeclined: !enableReminder,
  }
}
