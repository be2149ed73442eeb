import { checkinPreviewKey, type CheckinFormSnapshot } from './checkinForm'
import { toStoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { chooseAction, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'

/** Shows a task, before it is published, as the teacher or a pupil will see it. */
export function choosePreview(form: CheckinFormSnapshot) {
  if (!checkinPreviewKey.set(toStoredForm(form))) return toast('预览打开失败')
  return chooseAction({
    以老师身份预览: () => openPage('/pages/homework/clock/detail/index?previewMode=teacher'),
    以学生身份预览: () => openPage('/pages/homework/clock/preview/index?role=student'),
  })
}
