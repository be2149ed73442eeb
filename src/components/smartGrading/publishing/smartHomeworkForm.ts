import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { ScoreSetting, SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import type { HomeworkTimes } from '@/components/homework/times/homeworkTimes'
import { atOnce, parseDisplayTime } from '@/components/homework/times/timeTexts'
import type { AnswerConfig } from '@/components/smartGrading/answerConfig'

/** The settings of a homework as the teacher edits them; drafts store them like this. */
export interface SmartHomeworkForm extends HomeworkTimes {
  afterSubmitVisible: boolean
  allowMakeup: boolean
  checkMode: boolean
  enableHomeworkReward: boolean
  autoExcellentOnFullScore: boolean
  addToWrongBook: boolean
}

/** What a new or an edited homework is made of. */
export interface SmartHomeworkContent {
  /** Empty: the default title. */
  taskTitle: string
  taskRequirement: string
  currentSubject: string
  attachFiles: AttachFile[]
  uploadAnswerConfig: AnswerConfig
  scoreSetting: ScoreSetting
  classIds: string[]
  settings: SmartHomeworkForm
}

export const newSettings = (): SmartHomeworkForm => ({
  publishTime: atOnce,
  deadlineTime: '',
  reminderEnabled: false,
  reminderTime: '',
  afterSubmitVisible: false,
  allowMakeup: false,
  checkMode: false,
  enableHomeworkReward: true,
  autoExcellentOnFullScore: true,
  addToWrongBook: true,
})

/** Some replies have a T between date and time. */
const withBlank = (time?: string | null) => time?.replace('T', ' ') ?? ''

export function settingsOfHomework(homework: SmartGradingHomework): SmartHomeworkForm {
  const { publishTime, deadline, remindTime, settings } = homework
  const fresh = newSettings()
  return {
    publishTime: withBlank(publishTime) || atOnce,
    deadlineTime: withBlank(deadline),
    reminderEnabled: Boolean(remindTime),
    reminderTime: withBlank(remindTime),
    afterSubmitVisible: settings?.notifyOnSubmit ?? fresh.afterSubmitVisible,
    allowMakeup: settings?.allowResubmit ?? fresh.allowMakeup,
    checkMode: settings?.checkMode ?? fresh.checkMode,
    // Unlike the others: a stored homework without it gives no points.
    enableHomeworkReward: Boolean(settings?.enableHomeworkReward),
    autoExcellentOnFullScore: settings?.autoExcellentOnFullScore ?? fresh.autoExcellentOnFullScore,
    addToWrongBook: settings?.addToWrongBook ?? fresh.addToWrongBook,
  }
}

export type StoredPublishing = Pick<SmartGradingHomework, 'publishTime' | 'publishStatus'>

/** Whether pupils have the homework already. */
export function isAlreadyPublished(
  stored: StoredPublishing | undefined,
  publishTime: string,
  now: number,
): boolean {
  if (!stored) return false
  if (stored.publishStatus) return stored.publishStatus !== 'Un_Publish'
  return publishTime === atOnce || parseDisplayTime(publishTime, now) <= now
}

/** Why the publish time can't be changed; nothing if it can. */
export function publishTimeLock(stored?: StoredPublishing): string | undefined {
  if (!stored) return undefined
  if (!stored.publishTime) return '立即发布的作业不可修改发布时间'
  return stored.publishStatus === 'Published' ? '已发布作业不可修改发布时间' : undefined
}
