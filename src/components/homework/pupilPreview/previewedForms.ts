import type { ClassRecord } from '@/api/classes/classes'
import type { AnswerConfig } from '@/components/smartGrading/answerConfig'
import { userKey } from '@/platform/storage'

/** A homework form as it was left: a draft, or what a preview shows of it. */
export interface StoredForm<Form> {
  version: 1
  /** In milliseconds. */
  savedAt: number
  data: Form
}

export const toStoredForm = <Form>(data: Form): StoredForm<Form> => ({
  version: 1,
  savedAt: Date.now(),
  data,
})

/** Undefined when nothing was stored, or by another version of the app. */
export const formIn = <Form>(stored: StoredForm<Form> | undefined): Form | undefined =>
  stored?.version === 1 ? stored.data : undefined

export interface ChosenClasses {
  classIds?: Array<string | number>
  /** Counts when `classIds` is empty. */
  checkboxValue?: Array<string | number>
  classList?: Array<Pick<ClassRecord, 'id' | 'name' | 'gradeStr' | 'classNum'>>
}

/** What a preview reads of a homework that the service is to mark. */
export interface PreviewedSmartForm extends ChosenClasses {
  taskTitle?: string
  taskRequirement?: string
  settings?: { deadlineTime?: string | null }
  uploadAnswerConfig?: Partial<AnswerConfig>
}

/** Attachments, kind by kind. */
export interface AttachmentLists {
  homeworkPhotoList?: Array<{ imgUrl?: string }>
  /** One that is not uploaded yet has only its local file. */
  voiceAttachmentList?: Array<{ url?: string; localUrl?: string; name?: string; duration?: number }>
  videoAttachmentList?: Array<{ url?: string; name?: string }>
  fileAttachmentList?: Array<{ url?: string; name?: string }>
}

/** What a preview reads of a homework that the teacher marks. */
export interface CommonHomeworkFormSnapshot extends ChosenClasses, AttachmentLists {
  homeworkName?: string
  currentSubject?: string
  homeworkDescription?: string
  /** As the form calls it: 不限方式. */
  currentSubmitType?: string
  /** Times as the form shows them: 03/06星期五 21时00分, 立即发布. */
  config?: { deadlineTime?: string | null; publishTime?: string }
}

/* Each is written just before the preview opens, and removed by the preview. */

export const smartPreviewKey = userKey<StoredForm<PreviewedSmartForm>>(
  'smart_homework_preview_draft_v1',
)
export const commonPreviewKey = userKey<StoredForm<CommonHomeworkFormSnapshot>>(
  'homework_common_preview_draft_v1',
)
