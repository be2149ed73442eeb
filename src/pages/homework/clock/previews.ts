import type { CheckinTask } from '@/api/checkin/checkinTasks'
import { checkinPreviewKey, type CheckinFormSnapshot } from './checkinForm'
import { toStoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { chooseAction, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { parseTime } from '@/utils/text/time'

/** Shows a task, before it is published, as the teacher or a pupil will see it. */
export function choosePreview(form: CheckinFormSnapshot) {
  if (!checkinPreviewKey.set(toStoredForm(form))) return toast('预览打开失败')
  return chooseAction({
    以老师身份预览: () => openPage('/pages/homework/clock/detail/index?previewMode=teacher'),
    以学生身份预览: () => openPage('/pages/homework/clock/preview/index?role=student'),
  })
}

/** A task that exists is shown with its own class and, once it has begun, from its first day on. */
export function ofTask(form: CheckinFormSnapshot, task: CheckinTask): CheckinFormSnapshot {
  const { className, openedDays, startDate } = task
  const firstDay = openedDays ? parseTime(startDate || null).valueOf() : NaN
  const { clockSettings } = form
  return {
    ...form,
    classIds: [''],
    classList: [{ id: '', name: className ?? '', gradeStr: '', classNum: '' }],
    clockSettings: { ...clockSettings, publishTime: firstDay || clockSettings.publishTime },
  }
}
