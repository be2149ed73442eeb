/*
 * Turns a check-in record into the content of its card. Missing figures become a dash instead of a
 * zero, and a missing title becomes the name of the kind. The state tag starts from a fixed table
 * and has its label replaced by a day count when the schedule is known.
 */
import { TaskKind } from '@/api/homework/taskKind'
import type { CheckinInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { formatTime } from '@/utils/text/time'
import type { TaskCardContent, TaskStateTag } from './cardContent'

/**
 * Keyed by the status type, so the compiler demands an entry here when a status is added there.
 */
const states: Record<NonNullable<CheckinInfo['status']>, TaskStateTag> = {
  NOT_STARTED: { value: 'Un_Publish', label: '未开始' },
  IN_PROGRESS: { value: 'progress', label: '进行中' },
  FINISHED: { value: 'closed', label: '已结束' },
}

/** A daily check-in task. The counts are those of the latest day. */
export function checkinContent(checkin: CheckinInfo): TaskCardContent {
  // A latestDayTotal of 0 is treated like a missing one and shows the dash. With a total of 42 and
  // nothing submitted the count is 0/42.
  const { title, latestDayTotal, latestDaySubmitted, latestDayRate } = checkin
  const { startDate, endDate, publishTime } = checkin
  return {
    title: title || taskKinds[TaskKind.checkin].name,
    state: stateOf(checkin),
    count: latestDayTotal
      ? { label: '已打卡', done: latestDaySubmitted ?? 0, total: latestDayTotal }
      : { label: '已打卡', done: '—' },
    rate: { label: '打卡率', value: latestDayRate || '—' },
    time:
      startDate && endDate ? `${startDate} 至 ${endDate}` : formatTime(publishTime, 'MM-DD HH:mm'),
    type: taskKinds[TaskKind.checkin].name,
  }
}

function stateOf({ status, openedDays, scheduledDays }: CheckinInfo) {
  // A status outside the table gives undefined, and the card then has no tag.
  const state = status && states[status]
  if (!state || !scheduledDays) return state
  // Copies the shared entry instead of changing it. With 3 of 21 days opened the label becomes
  // 3/21天 and the value stays progress.
  return { ...state, label: `${openedDays ?? 0}/${scheduledDays}天` }
}
