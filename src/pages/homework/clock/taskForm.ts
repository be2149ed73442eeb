/*
 * Holds the editable form of a check-in task and converts it between the shapes used around it.
 * newForm or formOfTask creates a form, withStart drops a start that has passed, snapshotOf makes
 * the copy that previews read, and taskOf makes the body to send, from which cardOf picks what a
 * list shows. None of them changes the form it is given.
 */
import type { CheckinInfo } from '@/api/homework/tasks'
import type { CheckinSubmitType, CheckinTask, CheckinTaskBody } from '@/api/checkin/checkinTasks'
import type { ClassRecord } from '@/api/classes/classes'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { toAttachFiles } from '@/components/attachments/attachFiles'
import { unsentVoices } from '@/components/attachments/drafts'
import { type CheckinFormSnapshot, type CheckinSchedule } from './checkinForm'
import { defaultHomeworkTitle } from '@/components/homework/defaultTitle'
import { parseTime } from '@/utils/text/time'
import { scheduleIn, scheduleRequest } from './schedule'

export interface CheckinForm {
  taskTitle: string
  taskRequirement: string
  submitType: CheckinSubmitType
  attachFiles: AttachFile[]
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
  /** A task that exists keeps its class, and has none here. */
  classIds: string[]
  /**
   * Its start is in milliseconds, or null for at once; taskOf turns it into the text that is sent.
   */
  schedule: CheckinSchedule
  allowLateSubmit: boolean
  enablePetReward: boolean
  enableRank: boolean
  /**
   * When this is off, taskOf sends null as the time, but the form still holds reminderTime.
   */
  reminderEnabled: boolean
  /** 19:30 */
  reminderTime: string
}

/** How pupils hand in. Signatures are no longer offered, but older tasks have them. */
export const submitTypeNames: Record<CheckinSubmitType, string> = {
  IMAGE: '图片',
  VIDEO: '视频',
  AUDIO: '录音',
  ELECTRONIC_FILE: '文件',
  SIGNATURE: '签名',
  UNLIMITED: '不限方式',
}

/**
 * The const assertion keeps each value a literal type, which the lookup in submitTypeNames needs;
 * plain strings would not type-check there.
 */
export const offeredSubmitTypes = (
  [
    ['IMAGE', '每人最多上传6张'],
    ['VIDEO', '建议视频长度在1~5分钟之内'],
    ['AUDIO', '单条录音最长60分钟，可录多条'],
    ['ELECTRONIC_FILE', '支持word/ppt等格式'],
    ['UNLIMITED', undefined],
  ] as const
).map(([value, description]) => ({ value, label: submitTypeNames[value], description }))

/**
 * The time only dates the title. An empty subject leaves just 打卡 in it: 03月05日(周四)打卡任务.
 */
export const newForm = (subject: string, now: number): CheckinForm => ({
  taskTitle: defaultHomeworkTitle(`${subject}打卡`, now),
  taskRequirement: '',
  submitType: 'UNLIMITED',
  attachFiles: [],
  attachmentsId: '',
  classIds: [],
  schedule: scheduleIn(),
  allowLateSubmit: true,
  enablePetReward: true,
  enableRank: false,
  reminderEnabled: true,
  reminderTime: '19:30',
})

/** One whose start has passed begins at once. */
export function withStart(form: CheckinForm, now: number): CheckinForm {
  const { publishTime } = form.schedule
  // A start equal to now counts as passed. Where nothing changes, the same object is returned, not
  // a copy.
  if (publishTime === null || publishTime > now) return form
  return { ...form, schedule: { ...form.schedule, publishTime: null } }
}

/**
 * Missing or unknown values fall back rather than fail: an unknown submitType becomes UNLIMITED,
 * and an unreadable publishTime becomes null, that is, at once. The switches do not take a new
 * form's values: a missing one is off, though a new form allows late check-ins. classIds and
 * attachmentsId stay empty.
 */
export function formOfTask(task: CheckinTask): CheckinForm {
  // The title made here is replaced below, so the empty subject and the time 0 have no effect.
  const fresh = newForm('', 0)
  const { submitType } = task
  const start = parseTime(task.publishTime || null)
  return {
    ...fresh,
    taskTitle: task.title ?? '',
    taskRequirement: task.description ?? '',
    submitType: submitType && submitType in submitTypeNames ? submitType : fresh.submitType,
    attachFiles: Array.isArray(task.attachments) ? task.attachments : [],
    schedule: scheduleIn({
      targetDays: task.targetDays ?? undefined,
      weekdays: task.weekdays ?? undefined,
      publishTime: start.isValid() ? start.valueOf() : null,
    }),
    allowLateSubmit: Boolean(task.allowLateSubmit),
    enablePetReward: Boolean(task.enablePetReward),
    enableRank: Boolean(task.enableRank),
    reminderEnabled: Boolean(task.reminderTime),
    reminderTime: task.reminderTime || fresh.reminderTime,
  }
}

/**
 * Recordings that are not uploaded yet follow the other attachments, with their local path as url,
 * so a preview has them too. The submit type goes in as its label, not its code.
 */
export const snapshotOf = (
  form: CheckinForm,
  endDate = '',
  classList?: ClassRecord[],
): CheckinFormSnapshot => ({
  homeworkName: form.taskTitle,
  homeworkDescription: form.taskRequirement,
  currentSubmitType: submitTypeNames[form.submitType],
  attachments: [
    ...form.attachFiles,
    ...unsentVoices(form.attachmentsId).map(({ name, path, duration }) => ({
      type: 'AUDIO' as const,
      name,
      url: path,
      duration,
    })),
  ],
  classList,
  classIds: form.classIds,
  clockSettings: { ...form.schedule, endDate },
  allowLateSubmit: form.allowLateSubmit,
  enablePetReward: form.enablePetReward,
  enableRank: form.enableRank,
  systemReminderEnabled: form.reminderEnabled,
  systemReminderTime: form.reminderTime,
})

/**
 * Recordings still waiting under attachmentsId are not part of the body; they have to be in
 * attachFiles before this is called. A reminder sent as null is read back by formOfTask as off,
 * with 19:30 as its time.
 */
export const taskOf = (form: CheckinForm): CheckinTaskBody => ({
  classIds: form.classIds,
  title: form.taskTitle.trim(),
  subject: '打卡',
  description: form.taskRequirement.trim(),
  submitType: form.submitType,
  ...scheduleRequest(form.schedule),
  allowLateSubmit: form.allowLateSubmit,
  enablePetReward: form.enablePetReward,
  enableRank: form.enableRank,
  reminderTime: form.reminderEnabled ? form.reminderTime : null,
  attachments: toAttachFiles(form.attachFiles).map(({ url, name, type }) => ({ url, name, type })),
})

/** What a list shows of it. */
export const cardOf = (
  { title, publishTime, targetDays }: CheckinTaskBody,
  endDate: string,
): Partial<CheckinInfo> => ({
  title,
  publishTime: publishTime ?? undefined,
  scheduledDays: targetDays,
  endDate,
})
