import type { CheckinDay } from '@/api/checkin/checkinRecords'
import type { CheckinInfo } from '@/api/homework/tasks'
import { parseTime } from '@/utils/text/time'

export const isOpen = ({ submitAction }: CheckinDay) => submitAction !== 'NOT_OPEN'

const states: Record<NonNullable<CheckinDay['submitAction']>, string> = {
  NOT_OPEN: '未开放',
  SUBMIT: '可提交',
  LATE: '补交中',
  CLOSED: '已关闭',
}

/** Empty for a state that the app doesn't know. */
export const dayState = ({ submitAction }: CheckinDay) => states[submitAction!] ?? ''

/** The day with this id while it is scheduled, else the latest one that has opened. */
export const dayToShow = (days: CheckinDay[], id?: string): CheckinDay | undefined =>
  days.find((day) => day.id === id) ?? days.findLast(isOpen) ?? days[0]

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
