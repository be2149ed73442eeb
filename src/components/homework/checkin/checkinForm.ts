import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { ChosenClasses, StoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { userKey } from '@/platform/storage'

/** On which days pupils check in. */
export interface ClockSettings {
  /** 1 to 150. */
  targetDays: number
  /** 1: Monday, 7: Sunday. */
  weekdays: number[]
  /** When the first day opens, in milliseconds. Null: once the task is published. */
  publishTime: number | null
  /** The last scheduled day, 2026-03-05, as the service has computed it. Empty: not known yet. */
  endDate: string
}

/** A check-in task as the teacher writes it; drafts and previews store it like this. */
export interface CheckinForm {
  homeworkName: string
  homeworkDescription: string
  /** As the form calls it: 不限方式. */
  currentSubmitType: string
  attachments: AttachFile[]
  classIds: string[]
  clockSettings: ClockSettings
  allowLateSubmit: boolean
  enablePetReward: boolean
  enableRank: boolean
  systemReminderEnabled: boolean
  /** 19:30 */
  systemReminderTime: string
}

/** `formatSelectedClassNames` names its classes. */
export type CheckinFormSnapshot = CheckinForm & Pick<ChosenClasses, 'classList'>

export const everyWeekday = [1, 2, 3, 4, 5, 6, 7]

export const newClockSettings = (): ClockSettings => ({
  targetDays: 21,
  weekdays: [...everyWeekday],
  publishTime: null,
  endDate: '',
})

/** Written just before a preview opens; the preview reads it with `formIn`, and removes it. */
export const checkinPreviewKey = userKey<StoredForm<Partial<CheckinFormSnapshot>>>(
  'homework_clock_preview_draft_v2',
)
