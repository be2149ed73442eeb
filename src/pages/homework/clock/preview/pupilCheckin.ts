/*
 * Turns a partly filled check-in form into the data of the pupil's preview. previewedDays works
 * out the days, and the task's state, each day's label and the number of open days follow from
 * them; empty texts get placeholders. In a day, isOpen means that it takes check-ins now, while
 * openDays counts by the imported isOpen, which is a different test.
 */
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { CheckinFormSnapshot } from '@/pages/homework/clock/checkinForm'
import { formatSelectedClassNames } from '@/components/homework/pupilPreview/pupilView'
import {
  dayState,
  isOpen,
  takesCheckins,
  taskStates,
} from '@/pages/homework/clock/detail/checkinDays'
import { previewedDays, previewedStatus } from '@/pages/homework/clock/previewedDays'

/** For an attachment without a name. */
const kindNames: Partial<Record<AttachFile['type'], string>> = {
  AUDIO: '录音附件',
  VIDEO: '视频附件',
  ELECTRONIC_FILE: '文件附件',
}

/** What a pupil will see of a task that is not published yet. */
export function pupilCheckin(form: Partial<CheckinFormSnapshot>, now = Date.now()) {
  // With no minimum, a form without targetDays yields no days, and its state is then that of a
  // running task.
  const days = previewedDays(form, 0, now)
  return {
    title: form.homeworkName || '未命名打卡',
    state: taskStates[previewedStatus(days)],
    classNames: formatSelectedClassNames(form) || '未选择班级',
    description: form.homeworkDescription || '暂无打卡要求',
    showsRank: Boolean(form.enableRank),
    attachments: (form.attachments ?? []).map((file) => ({
      ...file,
      name: file.name || kindNames[file.type],
    })),
    days: days.map((day) => ({
      ...day,
      isOpen: takesCheckins(day),
      state: takesCheckins(day) ? '待打卡' : dayState(day),
    })),
    openDays: days.filter(isOpen).length,
  }
}
