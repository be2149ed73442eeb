import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { ChosenClasses, StoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { userKey } from '@/platform/storage'

/** On which days pupils check in. */
export interface CheckinSchedule {
  /** 1 to 150. */
  targetDays: number
  /** 1: Monday, 7: Sunday. */
  weekdays: number[]
  /** When the first day opens, in milliseconds. Null: once the task is published. */
  publishTime: number | null
}

export interface ClockSettings extends CheckinSchedule {
  /** The last scheduled day, 2026-03-05, as the service has computed it. Empty: not known. */
  endDate: string
}

/** A check-in task that is not published yet, as drafts and previews store it. */
export interface CheckinFormSnapshot extends Pick<ChosenClasses, 'classList'> {
  homeworkName: string
  homeworkDescription: string
  /** As the form calls it: 不限方式. */
  currentSubmitType: string
  attachments: AttachFile[]
  /** `formatSelectedClassNames` names them. */
  classIds: string[]
  clockSettings: ClockSettings
  allowLateSubmit: boolean
  enablePetReward: boolean
  enableRank: boolean
  systemReminderEnabled: boolean
  /** 19:30 */
  systemReminderTime: string
}

/** Written just before a preview opens; the preview reads it with `formIn`, and removes it. */
export const checkinPreviewKey = userKey<StoredForm<Partial<CheckinFormSnapshot>>>(
  'homework_clock_preview_draft_v2',
)
