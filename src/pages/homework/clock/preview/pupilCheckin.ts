import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { CheckinFormSnapshot } from '@/pages/homework/clock/checkinForm'
import { formatSelectedClassNames } from '@/components/homework/pupilPreview/pupilView'
import { previewedDays } from '@/pages/homework/clock/previewedDays'

/** For an attachment without a name. */
const kindNames: Partial<Record<AttachFile['type'], string>> = {
  AUDIO: '录音附件',
  VIDEO: '视频附件',
  ELECTRONIC_FILE: '文件附件',
}

/** What a pupil will see of a task that is not published yet. */
export function pupilCheckin(form: Partial<CheckinFormSnapshot>, now = Date.now()) {
  const isScheduled = Boolean(form.clockSettings?.publishTime)
  const days = previewedDays(form, 0, now).map((day, index) => ({
    ...day,
    isOpen: index === 0 && !isScheduled,
  }))
  return {
    title: form.homeworkName || '未命名打卡',
    status: isScheduled ? '未开始' : '进行中',
    classNames: formatSelectedClassNames(form) || '未选择班级',
    description: form.homeworkDescription || '暂无打卡要求',
    showsRank: Boolean(form.enableRank),
    attachments: (form.attachments ?? []).map((file) => ({
      ...file,
      name: file.name || kindNames[file.type],
    })),
    days,
    openDays: days.filter(({ isOpen }) => isOpen).length,
  }
}
