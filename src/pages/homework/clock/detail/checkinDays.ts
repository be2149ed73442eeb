import type { CheckinDay } from '@/api/checkin/checkinRecords'
import type { CheckinInfo } from '@/api/homework/tasks'
import { parseTime } from '@/utils/text/time'

export const isOpen = ({ submitAction }: CheckinDay) => submitAction !== 'NOT_OPEN'

/** Pupils can check in for it now. */
export const takesCheckins = (day: CheckinDay) => isOpen(day) && day.submitAction !== 'CLOSED'

/** Of a whole task. */
export const taskStates = {
  NOT_STARTED: { name: '未开始', tone: 'violet' },
  IN_PROGRESS: { name: '进行中', tone: 'green' },
  FINISHED: { name: '已结束', tone: 'grey' },
} as const

const states: Record<NonNullable<CheckinDay['submitAction']>, string> = {
  NOT_OPEN: '未开放',
  SUBMIT: '可提交',
  LATE: '补交中',
  CLOSED: '已关闭',
}

/** Empty for a state that the app doesn't know. */
export const dayState = ({ submitAction }: CheckinDay) => states[submitAction!] ?? ''

/** The day with this id while it is scheduled, else the latest one that has opened. */
export const dayToShow = <Day extends CheckinDay>(days: Day[], id?: string): Day | undefined =>
  days.find((day) => day.id === id) ?? days.findLast(isOpen) ?? days[0]

/**
 * The day to show once the days have loaded again. Whoever was looking at the latest one goes on to the
 * new latest one: a page that was open overnight would remind those who were missing yesterday.
 */
export const dayToFollow = (days: CheckinDay[], before: CheckinDay[], id?: string) =>
  dayToShow(days, id === dayToShow(before)?.id ? undefined : id)

/** How many days fit in one row. */
export const daysInRow = 5

/** The row that ends with the chosen day, or the first one. */
export function rowWith(days: CheckinDay[], chosenId?: string): CheckinDay[] {
  const end = Math.max(daysInRow, days.findIndex(({ id }) => id === chosenId) + 1)
  return days.slice(end - daysInRow, end)
}

/** How many of the pupils have checked in: 35/42 */
export function attendance(day: CheckinDay): string {
  if (!isOpen(day)) return '未开始'
  const submitted = day.submittedCount ?? 0
  return `${submitted}/${submitted + (day.notSubmittedCount ?? 0)}`
}

/** What the card of a task shows of its days. The service may tell it only in lists. */
export function daysOnCard(days: CheckinDay[]): Partial<CheckinInfo> {
  const { submittedCount: submitted = 0, notSubmittedCount = 0 } = days.findLast(isOpen) ?? {}
  const total = submitted + notSubmittedCount
  return {
    scheduledDays: days.length || undefined,
    ...(total && {
      latestDaySubmitted: submitted,
      latestDayTotal: total,
      latestDayRate: `${Math.round((submitted / total) * 100)}%`,
    }),
  }
}

export function weekdayText(date?: string | null, now = Date.now()): string {
  const day = parseTime(date)
  if (day.isSame(now, 'day')) return '今天'
  return day.isValid() ? `周${'日一二三四五六'[day.day()]}` : ''
}
