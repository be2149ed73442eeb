/*
 * Builds the requests that create or change a homework from the teacher's form, and the message
 * that tells the lists about a change. `fieldsOf` and `settingsOf` supply what both requests
 * share; a new homework adds its classes and publish time, while a changed one is laid over the
 * stored record so that unknown fields survive. `editMessage` then reads the changed homework, not
 * the form. The caller passes in the current time, which keeps the title, reminder and publish
 * time of one request in step.
 */
import type {
  NewSmartHomework,
  SmartGradingHomework,
  SmartHomeworkSettings,
} from '@/api/smartGrading/smartHomework'
import { defaultHomeworkTitle } from '@/components/homework/defaultTitle'
import { reminderToSend, type HomeworkTimes } from '@/components/homework/times/homeworkTimes'
import { atOnce, formatServiceTime, parseDisplayTime } from '@/components/homework/times/timeTexts'
import {
  referenceAnswerFields,
  viewAnswerModeNumber,
  type GradingMode,
} from '@/components/smartGrading/answerConfig'
import type { HomeworkEdit } from '@/components/tasks/taskMessages'
import { publishTimeLock, settingsOfHomework, type SmartHomeworkContent } from './smartHomeworkForm'

interface Context {
  mode: GradingMode
  /**
   * In milliseconds; also the moment that "at once" turns into.
   */
  now: number
  /** Published from the page that grades free stacks, which sends less. */
  isFreeUpload?: boolean
}

/** What a new and an edited homework send alike. */
function fieldsOf(content: SmartHomeworkContent, { now, isFreeUpload }: Context) {
  // An empty deadline is sent as null, and so is the reminder when it is switched off, whatever
  // time is still in the form.
  const { deadlineTime, reminderEnabled, reminderTime } = content.settings
  const subject = content.currentSubject
  return {
    name: content.taskTitle || defaultHomeworkTitle(subject, now, isFreeUpload ? '星期' : '周'),
    description: content.taskRequirement,
    subject,
    attachFiles: content.attachFiles,
    deadline: deadlineTime || null,
    remindTime: reminderEnabled ? reminderToSend(reminderTime, now) : null,
  }
}

/**
 * From the page of free stacks, `answerDisplayType` carries `viewAnswerTime` instead of the mode's
 * number. `addToWrongBook` is then absent rather than false, so an edit keeps its stored value.
 */
function settingsOf(
  { settings, scoreSetting, uploadAnswerConfig }: SmartHomeworkContent,
  { isFreeUpload }: Context,
): SmartHomeworkSettings {
  const { viewAnswerMode, viewAnswerTime } = uploadAnswerConfig
  return {
    notifyOnSubmit: settings.afterSubmitVisible,
    allowResubmit: settings.allowMakeup,
    checkMode: settings.checkMode,
    enableHomeworkReward: settings.enableHomeworkReward,
    autoExcellentOnFullScore: settings.autoExcellentOnFullScore,
    ...(!isFreeUpload && { addToWrongBook: settings.addToWrongBook }),
    answerDisplayType: isFreeUpload ? viewAnswerTime : viewAnswerModeNumber(viewAnswerMode),
    viewAnswerTime,
    scoreSetting,
  }
}

/**
 * A chosen time passes through unchanged, even one that has gone by.
 */
const publishTimeOf = ({ publishTime }: HomeworkTimes, now: number) =>
  publishTime === atOnce ? formatServiceTime(now) : publishTime

export function newSmartHomework(
  content: SmartHomeworkContent,
  context: Context,
): NewSmartHomework {
  const { classIds, uploadAnswerConfig } = content
  const fields = fieldsOf(content, context)
  const publishTime = publishTimeOf(content.settings, context.now)
  const settings = settingsOf(content, context)
  // The request names all classes in `classIds`; this holds just the first, or 0 if there are
  // none.
  const dto = {
    ...fields,
    classId: classIds[0] ?? 0,
    correctType: 'MANUAL',
    submitType: 'IMAGE',
    publishTime,
  }
  // Here only the question's own id is sent, in its original type, and only in `sample` mode.
  // Otherwise `questionId` is falsy and the spread adds nothing.
  if (context.isFreeUpload) {
    const questionId = context.mode === 'sample' && uploadAnswerConfig.questionVO?.id
    return { classIds, dto: { ...dto, settings, ...(questionId && { questionId }) } }
  }
  // Spread last into the dto, so these fields win over those of the same name. A filled
  // `questionId` is repeated beside the dto.
  const answer = referenceAnswerFields(uploadAnswerConfig, context.mode, fields)
  const { questionId } = answer
  return {
    classIds,
    ...(questionId && { questionId }),
    dto: { ...dto, settings: { ...settings, answerDisplayTime: publishTime }, ...answer },
  }
}

/** Whatever the form doesn't know goes back as it was stored. */
export function changedSmartHomework(
  stored: SmartGradingHomework,
  content: SmartHomeworkContent,
  context: Context,
) {
  const fields = fieldsOf(content, context)
  const now = formatServiceTime(context.now)
  // It may have been published since the form was opened.
  const { settings } = publishTimeLock(stored) ? { settings: settingsOfHomework(stored) } : content
  // The order matters: stored fields first, then the form's, and the reference answer last, so
  // that its `questionId` can replace the empty one. Settings are merged separately, or stored
  // ones unknown to the form would be lost. A locked publish time comes from the stored homework,
  // while the other settings still come from the form.
  return {
    ...stored,
    ...fields,
    id: String(stored.id),
    userId: String(stored.userId ?? ''),
    classId: String(stored.classId ?? content.classIds[0] ?? ''),
    correctType: stored.correctType ?? 'MANUAL',
    submitType: stored.submitType ?? 'IMAGE',
    // What was published at once stays without a time.
    publishTime: stored.publishTime ? publishTimeOf(settings, context.now) : null,
    settings: { ...stored.settings, ...settingsOf(content, context) },
    answers: stored.answers ?? { content: '', attachFiles: [] },
    createTime: stored.createTime ?? now,
    updateTime: now,
    questionId: '',
    ...referenceAnswerFields(content.uploadAnswerConfig, context.mode, fields),
  }
}

type ShownField =
  | 'description'
  | 'deadline'
  | 'publishTime'
  | 'remindTime'
  | 'submitType'
  | 'classId'
  | 'publishStatus'

export type SmartHomeworkEdit = HomeworkEdit & Pick<SmartGradingHomework, ShownField>

/** Tells the lists what was changed. */
export function editMessage(changed: SmartGradingHomework, now: number): SmartHomeworkEdit {
  const { id, name, description, deadline, publishTime, remindTime, submitType, classId } = changed
  // No time means published at once. With `now` at 09:45:20 on 7 March, 08:00 on 9 March is still
  // ahead.
  const isOut = !publishTime || parseDisplayTime(publishTime, now) <= now
  // A stored "Published" holds even if the time is ahead, but "Un_Publish" gives way once the time
  // is reached.
  const isPublished = isOut || changed.publishStatus === 'Published'
  return {
    isReload: true,
    homeworkId: id,
    id,
    name: name ?? '',
    description,
    deadline,
    publishTime,
    remindTime,
    submitType,
    classId,
    publishStatus: isPublished ? 'Published' : 'Un_Publish',
  }
}
