/*
 * Reminds the pupils who are missing on the shown day, or exports the day as a file. Both go
 * through the run of one useBusy, with their own text for a failure, and read the day from the
 * list when they start. They differ once the teacher is elsewhere: the result of a reminder waits
 * for her, an export is dropped.
 */
import {
  exportCheckinDay,
  type CheckinExportKind,
  type CheckinExportResult,
} from '@/api/checkin/checkinFiles'
import { remindCheckinDay } from '@/api/checkin/checkinRecords'
import { askModal, chooseAction, toast, withLoading } from '@/platform/dialogs'
import { openReturnedFile } from '@/utils/exports/downloadUtils'
import { useBusy } from '@/utils/page/useBusy'
import { formatTime } from '@/utils/text/time'
import { dayState, takesCheckins } from './checkinDays'
import type { DayPupils } from './useDayPupils'

const extensions: Record<CheckinExportKind, string> = { excel: 'xlsx', media: 'zip' }

/** What the teacher does with a whole day of a check-in task. */
export function useDayActions(list: DayPupils) {
  const { run, hasLeft, uncovered } = useBusy()

  async function remind() {
    const { checkInId, day } = list
    if (!day) return
    // For a CLOSED 2026-03-02 this says 3月2日的打卡已关闭，不能催交, and no request is sent.
    if (!takesCheckins(day)) {
      const date = formatTime(day.checkinDate, 'M月D日')
      return toast(`${date}的打卡${dayState(day)}，不能催交`)
    }
    const { unsubmittedCount, remindCount, unfollowCount } = await withLoading('处理中', () =>
      remindCheckinDay(checkInId, day.id),
    )
    // The reminders are out by now, so only the report depends on this.
    if (!(await uncovered())) return
    const missing = `未打卡 ${unsubmittedCount ?? 0} 人，已提醒 ${remindCount ?? 0} 人`
    const content = `${missing}，${unfollowCount ?? 0} 人未关注服务号无法提醒`
    void askModal({ title: '一键催交', content, showCancel: false })
  }

  function chooseExport() {
    if (!list.day) return toast('请先选择打卡日期')
    const start = (kind: CheckinExportKind) => run(() => exportDay(kind), '导出失败')
    return chooseAction({
      '导出明细（Excel）': () => start('excel'),
      '导出图片和视频（zip）': () => start('media'),
    })
  }

  async function exportDay(kind: CheckinExportKind) {
    // The same query that loads the list, so the file follows its tab, filters and search. It
    // needs a day, which chooseExport has checked.
    const file = await withLoading('导出中', () => exportCheckinDay(kind, list.query()))
    if (hasLeft()) return
    // A reply without a file is no failure: its message is shown instead.
    if (file.base64) return openExport(file, extensions[kind])
    const content = file.message || '没有可导出的内容'
    void askModal({ title: '导出', content, showCancel: false })
  }

  return { remind: () => run(remind, '催交失败'), chooseExport }
}

/** The time tells exports of the same day apart. */
const openExport = ({ base64, fileName }: CheckinExportResult, extension: string) =>
  openReturnedFile(async () => base64!, `${Date.now()}-${fileName || '打卡'}.${extension}`, {
    notice: '',
    failed: '导出失败',
  })
