import dayjs from 'dayjs'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'
import { atOnce, currentMinute, formatServiceTime, parseDisplayTime } from './timeTexts'

/** Texts such as "2025-03-07 22:00:00". */
export interface HomeworkTimes {
  /** Or `atOnce`. */
  publishTime: string
  /** Empty: none. */
  deadlineTime: string
  /** The service reminds pupils who haven't handed in. Only with a deadline. */
  reminderEnabled: boolean
  reminderTime: string
}

export type TimeKind = 'deadline' | 'publish' | 'reminder'

/** When a rule is applied. */
export interface Moment {
  now: number
  /** Pupils have the homework already. */
  isPublished?: boolean
}

export interface TimeChange {
  changes: Partial<HomeworkTimes>
  /** Why the reminder is off now, or stays off. */
  notice?: 'noDeadline' | 'tooClose' | 'switchedOff'
}

export const hour = 3_600_000
const noReminder = { reminderEnabled: false, reminderTime: '' }

/** A reminder comes after the homework is published, and at least an hour before its deadline. */
export function reminderWindow(
  { publishTime, deadlineTime }: HomeworkTimes,
  { now, isPublished }: Moment,
): TimeSpan {
  const isOut = isPublished || publishTime === atOnce
  const base = isOut ? currentMinute(now) : parseDisplayTime(publishTime, now)
  if (!deadlineTime) return { min: base, max: base }
  const deadline = parseDisplayTime(deadlineTime, now)
  const min = Math.min(base, deadline)
  return { min, max: Math.max(min, deadline - hour) }
}

const reminderFits = ({ min, max }: TimeSpan) => max > min

export const clamp = (time: number, { min, max }: TimeSpan) => Math.min(Math.max(time, min), max)

/** The times that can be chosen; any day within a year, except for a reminder. */
export function choosableTimes(kind: TimeKind, times: HomeworkTimes, moment: Moment): TimeSpan {
  return kind === 'reminder' ? reminderWindow(times, moment) : withinYear(moment.now)
}

export const withinYear = (now: number): TimeSpan => ({
  min: currentMinute(now),
  max: dayjs(now).add(364, 'day').endOf('day').valueOf(),
})

/** Where the picker begins. */
export function timeToChoose(kind: TimeKind, times: HomeworkTimes, moment: Moment): number {
  const text = { deadline: times.deadlineTime, publish: times.publishTime }
  const time = parseDisplayTime(kind === 'reminder' ? times.reminderTime : text[kind], moment.now)
  const span = choosableTimes(kind, times, moment)
  return kind === 'reminder' ? clamp(time, span) : Math.max(time, span.min)
}

/** The picker may have been open for a while, so a time that has passed becomes the present one. */
export function chooseTime(
  times: HomeworkTimes,
  kind: TimeKind,
  time: number,
  moment: Moment,
): TimeChange {
  if (kind === 'reminder') {
    const reminder = clamp(time, reminderWindow(times, moment))
    return { changes: { reminderTime: formatServiceTime(reminder) } }
  }
  const text = formatServiceTime(Math.max(time, currentMinute(moment.now)))
  return kind === 'deadline'
    ? changeTime(times, { deadlineTime: text }, moment, moment.isPublished)
    : changeTime(times, { publishTime: text }, moment)
}

export const publishAtOnce = (times: HomeworkTimes, moment: Moment) =>
  changeTime(times, { publishTime: atOnce }, moment)

function changeTime(
  times: HomeworkTimes,
  changes: Partial<HomeworkTimes>,
  moment: Moment,
  resets?: boolean,
): TimeChange {
  const refitted = refitReminder({ ...times, ...changes }, moment, resets)
  return { ...refitted, changes: { ...changes, ...refitted.changes } }
}

/** A reminder that doesn't fit the other times any more moves, or is switched off. */
export function refitReminder(times: HomeworkTimes, moment: Moment, resets = false): TimeChange {
  const { reminderEnabled, reminderTime, deadlineTime } = times
  if (!reminderEnabled || !deadlineTime) return { changes: noReminder }
  const span = reminderWindow(times, moment)
  if (!reminderFits(span)) return { changes: noReminder, notice: 'switchedOff' }
  const time = parseDisplayTime(reminderTime, moment.now)
  const stays = reminderTime && time >= span.min && time <= span.max && !resets
  return { changes: stays ? {} : { reminderTime: formatServiceTime(span.max) } }
}

export function toggleReminder(times: HomeworkTimes, on: boolean, moment: Moment): TimeChange {
  if (!on) return { changes: noReminder }
  if (!times.deadlineTime) return { changes: noReminder, notice: 'noDeadline' }
  const span = reminderWindow(times, moment)
  if (!reminderFits(span)) return { changes: noReminder, notice: 'tooClose' }
  return { changes: { reminderEnabled: true, reminderTime: formatServiceTime(span.max) } }
}

/** The proposed deadline is tomorrow evening. */
export function toggleDeadline(on: boolean, now: number): Partial<HomeworkTimes> {
  if (!on) return { deadlineTime: '', ...noReminder }
  const evening = dayjs(now).add(1, 'day').hour(22).startOf('hour')
  return { deadlineTime: formatServiceTime(evening.valueOf()) }
}
