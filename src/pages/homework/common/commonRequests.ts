/*
 * Turns the form into the requests that publish new homework or save an edited one. Both go
 * through fieldsOf, which trims the texts, settles the times and prepares the files, and through
 * settingsOf for the switches. A new homework goes to several classes with fixed defaults. An
 * edited one also needs the stored record, from which it takes what the form doesn't hold.
 */
import type { NewCommonHomework } from '@/api/smartGrading/commonHomework'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { toAttachFiles } from '@/components/attachments/attachFiles'
import { reminderToSend } from '@/components/homework/times/homeworkTimes'
import { atOnce } from '@/components/homework/times/timeTexts'
import { publishTimeLock } from '@/components/smartGrading/publishing/smartHomeworkForm'
import { formOfHomework, hasReminder, type CommonForm } from './commonForm'

/**
 * The last touch to a file, in which the two requests differ: a new homework adds a size, an
 * edited one adds width and height.
 */
type SentFile = (file: AttachFile) => AttachFile

/** What a new and an edited homework send alike. */
function fieldsOf(form: CommonForm, now: number, toSent: SentFile) {
  const filesOf = (files: AttachFile[]) => toAttachFiles(files).map(toSent)
  // A reminder passes two checks. hasReminder wants it switched on with room before the deadline,
  // and reminderToSend gives null for a time that has passed: at 14:37, one for 08:00 that day
  // isn't sent even if the deadline is tomorrow.
  return {
    name: form.taskTitle.trim(),
    subject: form.currentSubject,
    description: form.taskRequirement.trim(),
    deadline: form.deadlineTime,
    publishTime: form.publishTime === atOnce ? null : form.publishTime,
    remindTime: hasReminder(form, now) ? reminderToSend(form.reminderTime, now) : null,
    submitType: form.submitType,
    attachFiles: filesOf(form.attachFiles),
    answers: {
      content: form.answers.content.trim(),
      attachFiles: filesOf(form.answers.attachFiles),
    },
  }
}

const settingsOf = (form: CommonForm) => ({
  notifyOnSubmit: form.notifyAfterSubmit,
  allowResubmit: form.allowResubmit,
  enableHomeworkReward: form.enableHomeworkReward,
})

/**
 * The size is written after the file's own fields, so it replaces any size the file had.
 */
export const newCommonHomework = (form: CommonForm, now: number): NewCommonHomework => ({
  classIds: form.classIds,
  dto: {
    ...fieldsOf(form, now, (file) => ({ ...file, size: 0 })),
    correctType: 'MANUAL',
    settings: { ...settingsOf(form), answersVisible: false },
  },
})

/** The service keeps the settings that aren't sent. */
export function changedCommonHomework(
  stored: SmartGradingHomework,
  form: CommonForm,
  now: number,
): SmartGradingHomework {
  const { id, userId, questionId, settings, status, createTime, updateTime } = stored
  // It may have been published since the form was opened.
  const { publishTime } = publishTimeLock(stored) ? formOfHomework(stored, now) : form
  // Here the zeros come first, so a file that has its own width and height keeps them.
  const toSent: SentFile = (file) => ({ width: 0, height: 0, ...file })
  // The publish time must be settled before this, as it is sent itself and also serves as the last
  // choice for answerDisplayTime below.
  const fields = fieldsOf({ ...form, publishTime }, now, toSent)
  return {
    ...fields,
    id,
    userId,
    classId: stored.classId || form.classIds[0],
    correctType: stored.correctType ?? 'MANUAL',
    questionId,
    settings: {
      ...settingsOf(form),
      answerDisplayType: settings?.answerDisplayType ?? 0,
      answerDisplayTime:
        settings?.answerDisplayTime ?? stored.answerDisplayTime ?? fields.publishTime,
    },
    status,
    createTime,
    updateTime,
  }
}
