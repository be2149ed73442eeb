import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { attachmentsToEdit } from './attachmentsToEdit'
import { defaultHomeworkTitle, type TitledForm } from '@/components/homework/defaultTitle'
import { readSubmitType, type SubmitType } from './submitTypes'
import { newTimes, timesOfHomework, type CommonTimes } from './commonTimes'

/** Homework that the teacher reads herself, as she writes it. */
export interface CommonForm extends TitledForm {
  taskRequirement: string
  attachFiles: AttachFile[]
  /** Pupils see them once they have handed in. */
  answers: { content: string; attachFiles: AttachFile[] }
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
  submitType: SubmitType
  classIds: string[]
  times: CommonTimes
  notifyAfterSubmit: boolean
  allowResubmit: boolean
  enableHomeworkReward: boolean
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
  times: newTimes(now),
  notifyAfterSubmit: true,
  allowResubmit: true,
  enableHomeworkReward: true,
})

export function formOfHomework(homework: SmartGradingHomework, now: number): CommonForm {
  const { classIds, classId, settings, answers } = homework
  const fresh = newForm(homework.subject ?? '', now)
  return {
    ...fresh,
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
    times: timesOfHomework(homework, now),
    notifyAfterSubmit: settings?.notifyOnSubmit ?? fresh.notifyAfterSubmit,
    allowResubmit: settings?.allowResubmit ?? fresh.allowResubmit,
    // Unlike the others: a stored homework without it gives no points.
    enableHomeworkReward: settings?.enableHomeworkReward === true,
  }
}
