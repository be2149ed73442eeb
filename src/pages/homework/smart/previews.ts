/*
 * Lets the teacher choose whose view of an unpublished homework to open. Both ways store the
 * form's data under a key before opening the page.
 */
import type { ClassRecord } from '@/api/classes/classes'
import { smartPreviewKey, toStoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { teacherPreviewKey } from '@/components/smartGrading/teacherPreview'
import { chooseAction, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { teacherPreviewOf, type SmartHomeworkDraft } from './homeworkDraft'

/** Shows the homework, before it is published, as the teacher or a pupil will see it. */
export const choosePreview = (form: SmartHomeworkDraft, classes: ClassRecord[]) =>
  chooseAction({
    以老师身份预览: () => openTeacherPreview(form, classes),
    以学生身份预览: () => openPupilPreview(form, classes),
  })

/**
 * The preview is stored and also emitted to the page, which is possible only once `openPage` has
 * resolved.
 */
async function openTeacherPreview(form: SmartHomeworkDraft, classes: ClassRecord[]) {
  const preview = teacherPreviewOf(form, classes, Date.now())
  teacherPreviewKey.set(preview)
  const page = await openPage('/pages/homework/smart/detail/index?previewMode=teacher')
  page.emit('initTeacherPreviewData', preview)
}

/**
 * If the form can't be stored, a toast says so and no page opens. The classes are stored along
 * with the form.
 */
async function openPupilPreview(form: SmartHomeworkDraft, classList: ClassRecord[]) {
  if (!smartPreviewKey.set(toStoredForm({ ...form, classList }))) return toast('预览打开失败')
  await openPage('/pages/homework/smart/studentPreview/index')
}
