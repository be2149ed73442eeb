/*
 * Maps a check-in record to the texts on its card. Figures that are absent appear as a dash, and
 * the period is shown only if both its dates are known, otherwise the time of publishing. The tag
 * combines a fixed status table with the progress in days.
 */
import type { CheckinInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { formatDate } from '@/utils/text/date'
import type { TaskFace, TaskStateTag } from './taskFace'

/**
 * The key type makes the compiler insist on a tag for every declared status.
 */
const states: Record<NonNullable<CheckinInfo['status']>, TaskStateTag> = {
  NOT_STARTED: { value: 'Un_Publish', label: '未开始' },
  IN_PROGRESS: { value: 'progress', label: '进行中' },
  FINISHED: { value: 'closed', label: '已结束' },
}

/** Something that pupils do every day. It counts those of the latest day. */
export function checkinFace(checkin: CheckinInfo): TaskFace {
  const { title, latestDayTotal, latestDaySubmitted, latestDayRate } = checkin
  const { startDate, endDate, publishTime } = checkin
  return {
    title: title || taskKinds[8].name,
    state: stateOf(checkin),
    count: latestDayTotal
      ? { label: '已打卡', done: latestDaySubmitted ?? 0, total: latestDayTotal }
      : { label: '已打卡', done: '—' },
    rate: { label: '打卡率', value: latestDayRate || '—' },
    time:
      startDate && endDate ? `${startDate} 至 ${endDate}` : formatDate(publishTime, 'mm-dd hh:MM'),
    type: taskKinds[8].name,
  }
}

function stateOf({ status, openedDays, scheduledDays }: CheckinInfo) {
  const state = status && states[status]
  // Without a tag there is nothing to relabel, and with 0 or no scheduled days a count would be
  // meaningless, so the plain word stays.
  if (!state || !scheduledDays) return state
  // A status of NOT_STARTED with 14 scheduled days and no openedDays gives 0/14天; the table entry
  // itself is left unchanged.
  return { ...state, label: `${openedDays ?? 0}/${scheduledDays}天` }
}
