import dayjs from 'dayjs'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { attachmentsToEdit } from './attachmentsToEdit'
import { defaultHomeworkTitle, type TitledForm } from '@/components/homework/defaultTitle'
import {
  choosableTimes,
  commonReminders,
  toggleDeadline,
  toggleReminder,
  type HomeworkTimes,
  type Moment,
} from '@/components/homework/times/homeworkTimes'
import { atOnce, formatServiceTime, parseDisplayTime } from '@/components/homework/times/timeTexts'
import { readSubmitType, type SubmitType } from './submitTypes'

/** Homework that the teacher reads herself, as she writes it. */
export interface CommonForm extends TitledForm, HomeworkTimes {
  taskRequirement: string
  attachFiles: AttachFile[]
  /** Pupils see them once they have handed in. */
  answers: { content: string; attachFiles: AttachFile[] }
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
  submitType: SubmitType
  classIds: string[]
  notifyAfterSubmit: boolean
  allowResubmit: boolean
  enableHomeworkReward: boolean
}

/** Until tomorrow evening, with a reminder. */
function newTimes(moment: Moment): HomeworkTimes {
  const times = { publishTime: atOnce, deadlineTime: '', reminderEnabled: false, reminderTime: '' }
  Object.assign(times, toggleDeadline(times, true, moment).changes)
  return Object.assign(times, toggleReminder(times, true, moment).changes)
}

export const newForm = (subject: string, now: number): CommonForm => ({
  taskTitle: defaultHomeworkTitle(subject, now),
  isHomeworkNameTouched: false,
  currentSubject: subject,
  isSubjectTouched: false,
  taskRequirement: '',
  attachFiles: [],
  answers: { content: '', attachFiles: [] },
  attachmentsId: '',
  submitType: 'UNLIMITED',
  classIds: [],
  ...newTimes({ ...commonReminders, now }),
  notifyAfterSubmit: true,
  allowResubmit: true,
  enableHomeworkReward: true,
})

/** A saved draft, whose reminder is proposed anew. */
export const restoredForm = (draft: CommonForm, now: number): CommonForm => ({
  ...draft,
  ...(draft.reminderEnabled && toggleReminder(draft, true, { ...commonReminders, now }).changes),
  isSubjectTouched: true,
})

export function formOfHomework(homework: SmartGradingHomework, now: number): CommonForm {
  const { classIds, classId, settings, answers } = homework
  const fresh = newForm(homework.subject ?? '', now)
  return {
    ...fresh,
    ...timesOfHomework(homework, now),
    taskTitle: homework.name ?? '',
    isHomeworkNameTouched: true,
    isSubjectTouched: true,
    taskRequirement: homework.description ?? '',
    attachFiles: attachmentsToEdit(homework.attachFiles),
    answers: {
      content: answers?.content ?? '',
      attachFiles: attachmentsToEdit(answers?.attachFiles),
    },
    submitType: readSubmitType(homework.submitType) ?? fresh.submitType,
    classIds: Array.isArray(classIds) && classIds.length ? classIds : [classId].filter(Boolean),
    notifyAfterSubmit: settings?.notifyOnSubmit ?? fresh.notifyAfterSubmit,
    allowResubmit: settings?.allowResubmit ?? fresh.allowResubmit,
    // Unlike the others: a stored homework without it gives no points.
    enableHomeworkReward: settings?.enableHomeworkReward === true,
  }
}

function timesOfHomework(homework: SmartGradingHomework, now: number): Partial<HomeworkTimes> {
  const { publishTime, deadline, remindTime } = homework
  const read = (text: string) => formatServiceTime(parseDisplayTime(text, now))
  // At midnight, a deadline that is only a date would come a day early.
  const isDate = /^\d{4}-\d{1,2}-\d{1,2}$/.test(deadline ?? '')
  return {
    publishTime: publishTime ? read(publishTime) : atOnce,
    ...(deadline && {
      deadlineTime: read(deadline + (isDate ? dayjs(now).format(' HH:mm:ss') : '')),
    }),
    reminderEnabled: Boolean(remindTime),
    reminderTime: remindTime ? read(remindTime) : '',
  }
}

/** Without room before the deadline, a reminder waits for a later one. */
export const hasReminder = (times: HomeworkTimes, now: number) =>
  times.reminderEnabled && hasRoom(times, now)

export const hasRoom = (times: HomeworkTimes, now: number) =>
  choosableTimes('reminderTime', times, { ...commonReminders, now }) !== undefined
