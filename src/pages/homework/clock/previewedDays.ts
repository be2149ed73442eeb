import dayjs from 'dayjs'
import type { CheckinDay } from '@/api/checkin/checkinRecords'
import type { CheckinTask } from '@/api/checkin/checkinTasks'
import { parseTime } from '@/utils/text/time'
import type { CheckinFormSnapshot } from './checkinForm'
import { scheduledDates } from './scheduledDates'

type PreviewedDay = Required<
  Pick<CheckinDay, 'id' | 'deadlineTime' | 'lateDeadlineTime' | 'dayIndex'>
> & { checkinDate: string; submitAction: NonNullable<CheckinDay['submitAction']> }

/**
 * The days of a task as its form has them, at least as many as `atLeast`. Each opens once its date and
 * the start of the task have come, and takes late check-ins for a day more.
 */
export function previewedDays(
  { clockSettings, allowLateSubmit }: Partial<CheckinFormSnapshot>,
  atLeast = 0,
  now = Date.now(),
): PreviewedDay[] {
  const count = Math.max(atLeast, Number(clockSettings?.targetDays) || 0)
  const start = parseTime(clockSettings?.publishTime || null)
  return scheduledDates(count, clockSettings ?? {}, now).map((checkinDate, index) => {
    const deadline = dayjs(checkinDate).endOf('day')
    const lateDeadline = allowLateSubmit ? deadline.add(1, 'day') : null
    const isWaiting = start.isAfter(now) || dayjs(checkinDate).isAfter(now)
    const late = lateDeadline?.isAfter(now) ? 'LATE' : 'CLOSED'
    return {
      id: `preview-day-${index + 1}`,
      checkinDate,
      deadlineTime: deadline.format('YYYY-MM-DD HH:mm:ss'),
      lateDeadlineTime: lateDeadline?.format('YYYY-MM-DD HH:mm:ss') ?? null,
      submitAction: isWaiting ? 'NOT_OPEN' : deadline.isAfter(now) ? 'SUBMIT' : late,
      dayIndex: index + 1,
    }
  })
}

export function previewedStatus(days: PreviewedDay[]): NonNullable<CheckinTask['status']> {
  const [first, last] = [days[0]?.submitAction, days.at(-1)?.submitAction]
  if (first === 'NOT_OPEN') return 'NOT_STARTED'
  return last === 'LATE' || last === 'CLOSED' ? 'FINISHED' : 'IN_PROGRESS'
}
