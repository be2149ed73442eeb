import dayjs from 'dayjs'
import type { TimeSpan } from '@/components/ui/dateTimeWheels'
import { parseTime } from '@/utils/text/time'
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

export type TimeKind = 'publishTime' | 'deadlineTime' | 'reminderTime'

const minute = 60_000
const hour = 60 * minute

/** What the forms differ in. */
export interface ReminderRules {
  /** The last reminder comes so long before the deadline. */
  gap: number
  /** There is none without so much time to choose from. */
  room: number
  /** Each new deadline proposes it anew; without room it waits for a later one. */
  follows?: boolean
  /** A deadline that comes before it switches it off, where others move it. */
  ends?: boolean
}

export const smartReminders: ReminderRules = { gap: hour, room: minute }
export const commonReminders: ReminderRules = { gap: hour, room: 0, follows: true }
export const plainReminders: ReminderRules = { gap: minute, room: 0, ends: true }

/** When a rule is applied, and for which form. */
export interface Moment extends ReminderRules {
  now: number
  /** Pupils have the homework already. */
  isPublished?: boolean
}

export interface TimeChange {
  changes: Partial<HomeworkTimes>
  /** Why the reminder is off now, or stays off. */
  notice?: 'noDeadline' | 'tooClose' | 'switchedOff'
}

const noReminder = { reminderEnabled: false, reminderTime: '' }

const clamp = (time: number, { min, max }: TimeSpan) => Math.min(Math.max(time, min), max)

/** From when on pupils have the homework. */
function opening({ publishTime }: HomeworkTimes, { now, isPublished }: Moment): number {
  const present = currentMinute(now)
  return isPublished ? present : Math.max(parseDisplayTime(publishTime, present), present)
}

export const nextFullHour = (now: number) => dayjs(now).add(1, 'hour').startOf('hour').valueOf()

/** The evening after the homework opens: 22:00. */
const proposedDeadline = (times: HomeworkTimes, moment: Moment) =>
  formatServiceTime(dayjs(opening(times, moment)).add(1, 'day').hour(22).startOf('hour').valueOf())

const withinYear = (from: number): TimeSpan => ({
  min: from,
  max: dayjs(from).add(364, 'day').endOf('day').valueOf(),
})

/** The times that can be chosen. Nothing when the deadline leaves no room for a reminder. */
export function choosableTimes(
  kind: TimeKind,
  times: HomeworkTimes,
  moment: Moment,
): TimeSpan | undefined {
  if (kind === 'publishTime') return withinYear(currentMinute(moment.now))
  const min = opening(times, moment)
  if (kind === 'deadlineTime') return withinYear(min)
  const max = parseDisplayTime(times.deadlineTime, moment.now) - moment.gap
  return times.deadlineTime && max - min >= moment.room ? { min, max } : undefined
}

/** Where the picker begins. On a day that has passed: the first one still possible, at its hour. */
export function timeToChoose(kind: TimeKind, times: HomeworkTimes, span: TimeSpan, now: number) {
  const time = dayjs(parseDisplayTime(times[kind], now))
  const daysLate = Math.max(0, Math.ceil(dayjs(span.min).diff(time, 'day', true)))
  return clamp(time.add(daysLate, 'day').valueOf(), span)
}

/** The picker may have been open for a while, so a time that has passed becomes the present one. */
export function chooseTime(
  times: HomeworkTimes,
  kind: TimeKind,
  time: number,
  moment: Moment,
): TimeChange {
  const span = choosableTimes(kind, times, moment)
  if (!span) return { changes: {} }
  const changes = { [kind]: formatServiceTime(clamp(time, span)) }
  return kind === 'reminderTime' ? { changes } : changeTimes(times, changes, moment)
}

export const publishAtOnce = (times: HomeworkTimes, moment: Moment) =>
  changeTimes(times, { publishTime: atOnce }, moment)

export const toggleDeadline = (times: HomeworkTimes, on: boolean, moment: Moment) =>
  changeTimes(times, { deadlineTime: on ? proposedDeadline(times, moment) : '' }, moment)

export function toggleReminder(times: HomeworkTimes, on: boolean, moment: Moment): TimeChange {
  if (!on) return { changes: noReminder }
  if (!times.deadlineTime) return { changes: {}, notice: 'noDeadline' }
  const span = choosableTimes('reminderTime', times, moment)
  if (!span) return { changes: {}, notice: 'tooClose' }
  return { changes: { reminderEnabled: true, reminderTime: proposedReminder(times, span) } }
}

/** An hour before the deadline. */
const proposedReminder = ({ deadlineTime }: HomeworkTimes, span: TimeSpan) =>
  formatServiceTime(clamp(parseDisplayTime(deadlineTime, span.max) - hour, span))

/** What a new publish time or deadline does to the other times. */
export function changeTimes(
  times: HomeworkTimes,
  chosen: Partial<HomeworkTimes>,
  moment: Moment,
): TimeChange {
  const changes = { ...chosen }
  const changed = { ...times, ...chosen }
  if (closesUnopened(changed, moment)) {
    changed.deadlineTime = changes.deadlineTime = proposedDeadline(changed, moment)
  }
  if (!changed.reminderEnabled || !changed.deadlineTime) {
    return { changes: { ...changes, ...noReminder } }
  }
  const span = choosableTimes('reminderTime', changed, moment)
  const time = parseDisplayTime(changed.reminderTime, moment.now)
  if (!span || (moment.ends && time > span.max)) {
    if (moment.follows) return { changes }
    return { changes: { ...changes, ...noReminder }, notice: 'switchedOff' }
  }
  const isRenewed = changes.deadlineTime && (moment.follows || moment.isPublished)
  if (!isRenewed && changed.reminderTime && time === clamp(time, span)) return { changes }
  return { changes: { ...changes, reminderTime: proposedReminder(changed, span) } }
}

function closesUnopened(times: HomeworkTimes, { now, isPublished }: Moment): boolean {
  const { publishTime, deadlineTime } = times
  if (isPublished || publishTime === atOnce || !deadlineTime) return false
  return parseDisplayTime(deadlineTime, now) <= parseDisplayTime(publishTime, now)
}

/** Nothing when it has passed. */
export const reminderToSend = (time: string | null, now: number) =>
  time && parseDisplayTime(time, now) > now ? time : null

/** Why new homework isn't published: the form was open until its deadline. Else nothing. */
export const deadlineProblem = (deadline?: string | null) =>
  parseTime(deadline).isBefore(Date.now()) ? '提交截止时间已过，请重新选择' : undefined
