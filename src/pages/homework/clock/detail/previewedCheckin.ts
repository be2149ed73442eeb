/*
 * Turns the form of an unpublished task into the same Checkin that useCheckin otherwise loads, so
 * the page can show either. The dates, the status and the numbers of days are all worked out from
 * the previewed days.
 */
import type { CheckinFormSnapshot } from '@/pages/homework/clock/checkinForm'
import { previewedDays, previewedStatus } from '@/pages/homework/clock/previewedDays'
import { formatSelectedClassNames } from '@/components/homework/pupilPreview/pupilView'
import { isOpen } from './checkinDays'
import type { Checkin } from './useCheckin'

/** What the page will show of a task that is not published yet. */
export function previewedCheckin(form: Partial<CheckinFormSnapshot>, now = Date.now()): Checkin {
  // There must be at least one day, because the first and the last are read below without a check.
  const days = previewedDays(form, 1, now)
  return {
    id: '',
    task: {
      title: form.homeworkName || '未命名打卡',
      status: previewedStatus(days),
      targetDays: days.length,
      openedDays: days.filter(isOpen).length,
      startDate: days[0].checkinDate,
      endDate: form.clockSettings?.endDate || days.at(-1)!.checkinDate,
      className: formatSelectedClassNames(form) || '未选择班级',
      attachments: form.attachments,
    },
    days: days.map((day) => ({ ...day, description: form.homeworkDescription })),
  }
}
