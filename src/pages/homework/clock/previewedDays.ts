import type { CheckinDay } from '@/api/checkin/checkinRecords'
import type { CheckinFormSnapshot } from './checkinForm'
import { scheduledDates } from './scheduledDates'

type PreviewedDay = Required<
  Pick<CheckinDay, 'id' | 'deadlineTime' | 'lateDeadlineTime' | 'dayIndex'>
> & { checkinDate: string }

/** The days of a task that isn't published yet, at least as many as `atLeast`. */
export function previewedDays(
  { clockSettings, allowLateSubmit }: Partial<CheckinFormSnapshot>,
  atLeast = 0,
  now = Date.now(),
): PreviewedDay[] {
  const count = Math.max(atLeast, Number(clockSettings?.targetDays) || 0)
  return scheduledDates(count, clockSettings ?? {}, now).map((checkinDate, index) => {
    const deadlineTime = `${checkinDate} 23:59:59`
    return {
      id: `preview-day-${index + 1}`,
      checkinDate,
      deadlineTime,
      lateDeadlineTime: allowLateSubmit ? deadlineTime : null,
      dayIndex: index + 1,
    }
  })
}
