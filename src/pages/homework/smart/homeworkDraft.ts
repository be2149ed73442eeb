/*
 * Builds the form of a smart homework, either blank or from a homework of the service, and turns a
 * form into what the teacher's preview shows. `formOfHomework` starts from `newForm`, so fields
 * that the service leaves out still have usable values. The current time is an argument
 * throughout, which keeps titles and publishing times repeatable.
 */
import type { ClassRecord } from '@/api/classes/classes'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { defaultHomeworkTitle, type TitledForm } from '@/components/homework/defaultTitle'
import { formatSelectedClassNames } from '@/components/homework/pupilPreview/pupilView'
import { atOnce, formatServiceTime } from '@/components/homework/times/timeTexts'
import {
  answerConfigFromHomework,
  gradingModeOf,
  normalizeAnswerConfig,
  type GradingMode,
} from '@/components/smartGrading/answerConfig'
import {
  newSettings,
  settingsOfHomework,
  type SmartHomeworkContent,
} from '@/components/smartGrading/publishing/smartHomeworkForm'
import { defaultScoreSetting } from '@/pages/homework/smart/components/scoreSettings'
import type { TeacherPreviewData } from '@/components/smartGrading/teacherPreview'
import { fixedSubjects, setSubject } from './subjects'

/** The form of the page, as drafts store it. */
export interface SmartHomeworkDraft extends SmartHomeworkContent, TitledForm {
  /** "参考答案" may be chosen with no answer yet. */
  mode: GradingMode
  /** Those that can be chosen, added ones included. */
  subjectList: string[]
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
}

/**
 * The subject list is a copy, because `setSubject` appends to the form's own list and would
 * otherwise change `fixedSubjects` for every form.
 */
export const newForm = (subject: string, now: number): SmartHomeworkDraft => ({
  taskTitle: defaultHomeworkTitle(subject, now),
  isHomeworkNameTouched: false,
  taskRequirement: '',
  currentSubject: subject,
  isSubjectTouched: false,
  subjectList: [...fixedSubjects],
  attachFiles: [],
  attachmentsId: '',
  uploadAnswerConfig: normalizeAnswerConfig(),
  mode: 'common',
  scoreSetting: defaultScoreSetting,
  classIds: [],
  settings: newSettings(),
})

/**
 * Stored values replace the defaults, and the title counts as touched even if it is empty. An
 * empty or missing `classIds` falls back to `classId`; with neither, no class is chosen.
 */
export function formOfHomework(homework: SmartGradingHomework, now: number): SmartHomeworkDraft {
  const { classIds, classId, settings } = homework
  const form: SmartHomeworkDraft = {
    ...newForm('语文', now),
    taskTitle: homework.name ?? '',
    isHomeworkNameTouched: true,
    taskRequirement: homework.description ?? '',
    attachFiles: Array.isArray(homework.attachFiles) ? homework.attachFiles : [],
    uploadAnswerConfig: answerConfigFromHomework(homework.questionVO, settings),
    scoreSetting: settings?.scoreSetting ?? defaultScoreSetting,
    classIds: Array.isArray(classIds) && classIds.length ? classIds : [classId].filter(Boolean),
    settings: settingsOfHomework(homework),
  }
  // The mode is not read from the homework but derived from the answer config, so that has to be
  // in place first.
  form.mode = gradingModeOf(form.uploadAnswerConfig)
  // `setSubject` rather than `chooseSubject`, so the stored title stays as it is. Without a stored
  // subject the form keeps "语文".
  if (homework.subject) setSubject(form, homework.subject)
  return form
}

/**
 * An empty deadline becomes null, and "at once" is shown as the time of `now`, for example
 * 2025-03-07 09:45:00.
 */
export const teacherPreviewOf = (
  form: SmartHomeworkDraft,
  classList: ClassRecord[],
  now: number,
): TeacherPreviewData => ({
  title: form.taskTitle || '作业',
  subject: form.currentSubject,
  requirement: form.taskRequirement || '暂无作业要求',
  className: formatSelectedClassNames({ classIds: form.classIds, classList }),
  deadline: form.settings.deadlineTime || null,
  publishTime:
    form.settings.publishTime === atOnce ? formatServiceTime(now) : form.settings.publishTime,
  attachFiles: form.attachFiles,
  uploadAnswerConfig: normalizeAnswerConfig(form.uploadAnswerConfig),
})
