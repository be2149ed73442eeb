import type { CheckinSchedulePreview, CheckinScheduleRequest } from '@/api/checkin/checkinTasks'
import type { CheckinSchedule } from './checkinForm'
import { formatServiceTime } from '@/components/homework/times/timeTexts'
import { userKey } from '@/platform/storage'
import { formatTime } from '@/utils/text/time'

export const mostDays = 150

interface HandOver extends CheckinSchedule {
  /** Of which task it is: its id, or that of a new one's form. */
  owner: string
  /** The task that is changed; null for a new one. */
  checkInId: string | null
  /** The teacher has chosen it, and not gone back. */
  isConfirmed?: boolean
}

/** The page of the form gives it to that of the schedule, and takes it back. */
export const handOverKey = userKey<HandOver>('homework_clock_time_settings_v2')

/** What a stored record says of a schedule; a new one's values for the rest. */
export const scheduleIn = (record?: Partial<CheckinSchedule>): CheckinSchedule => ({
  targetDays: record?.targetDays || 21,
  weekdays: record?.weekdays?.length ? record.weekdays : [1, 2, 3, 4, 5, 6, 7],
  publishTime: record?.publishTime ?? null,
})

/** Why the schedule cannot be used; nothing if it can. */
export function scheduleFault({ targetDays, weekdays }: CheckinSchedule): string | undefined {
  if (!(targetDays >= 1)) return '请设置打卡天数'
  if (targetDays > mostDays) return `打卡天数最多${mostDays}天`
  return weekdays.length ? undefined : '请至少选择一个打卡的星期'
}

export const scheduleRequest = ({
  targetDays,
  weekdays,
  publishTime,
}: CheckinSchedule): CheckinScheduleRequest => ({
  publishTime: publishTime === null ? null : formatServiceTime(publishTime),
  targetDays,
  weekdays,
})

export const isSameSchedule = (...schedules: [CheckinSchedule, CheckinSchedule]) =>
  new Set(schedules.map((schedule) => JSON.stringify(scheduleRequest(schedule)))).size === 1

/** 每周一、三、五，共21次 */
export function scheduleText({ targetDays, weekdays }: CheckinSchedule): string {
  const names = weekdays.map((weekday) => '一二三四五六日'[weekday - 1])
  return `${weekdays.length === 7 ? '每天' : `每周${names.join('、')}`}，共${targetDays}次`
}

/** 至4月9日结束; empty without a date. */
export const endText = (endDate: string) => formatTime(endDate, '至M月D日结束')

/** What a new schedule does to the days of a task, as far as the service has told. */
export function changeText(preview?: CheckinSchedulePreview | null): string {
  if (!preview) return '确认保存修改？已开放的日期及其记录保持不变。'
  const { openedDays = 0, remainingDays = 0, oldEndDate, endDate } = preview
  // A date is not broken at its hyphens.
  const [before, after] = [oldEndDate, endDate].map((date) =>
    date ? date.replaceAll('-', '\u2060-\u2060') : '—',
  )
  return [
    `已开放 ${openedDays} 次，剩余 ${remainingDays} 次将按新的星期重新安排。`,
    `结束日期：${before} → ${after}`,
    '已开放的日期及其记录保持不变。',
  ].join('\n')
}
