import { ref } from 'vue'
import { defaultHomeworkTitle } from '@/components/homework/defaultTitle'
import { ownSubject } from '@/components/homework/ownSubject'
import { normalizeAnswerConfig, type GradingMode } from '@/components/smartGrading/answerConfig'
import {
  newSettings,
  type SmartHomeworkContent,
} from '@/components/smartGrading/publishing/smartHomeworkForm'
import { defaultScoreSetting } from '@/pages/homework/smart/components/scoreSettings'

/** How the works are graded, and the homework that classes are given instead. */
export interface FreeUploadForm extends SmartHomeworkContent {
  currentTag: GradingMode
}

const newForm = (subject: string): FreeUploadForm => ({
  currentTag: 'common',
  uploadAnswerConfig: normalizeAnswerConfig(),
  currentSubject: subject,
  taskTitle: defaultHomeworkTitle(subject, Date.now(), '星期'),
  taskRequirement: '',
  attachFiles: [],
  classIds: [],
  scoreSetting: defaultScoreSetting,
  settings: newSettings(),
})

/** The teacher has written something of the homework for classes. */
export const hasTask = ({ taskRequirement, attachFiles, taskTitle }: FreeUploadForm) =>
  Boolean(taskRequirement.trim() || attachFiles.length) || !/^\d\d月\d\d日\(星期.\)/.test(taskTitle)

/** "参考答案" was tapped, and none is chosen. */
export const lacksAnswer = ({ currentTag, uploadAnswerConfig }: FreeUploadForm) =>
  currentTag === 'sample' && !uploadAnswerConfig.questionVO

export function useFreeUploadForm() {
  const fresh = newForm('语文')
  const form = ref({ ...fresh })
  void ownSubject().then(nameSubject)

  /** The subjects may load late: what was typed, restored or chosen meanwhile stays. */
  function nameSubject(subject: string) {
    const { currentSubject, taskTitle, uploadAnswerConfig } = form.value
    if (taskTitle === fresh.taskTitle) form.value.taskTitle = newForm(subject).taskTitle
    if (currentSubject === fresh.currentSubject && !uploadAnswerConfig.questionVO?.subject) {
      form.value.currentSubject = subject
    }
  }

  /** Classes have the homework now: nothing of it is unsent. */
  function forgetTask() {
    const { taskTitle, taskRequirement, attachFiles } = newForm(form.value.currentSubject)
    Object.assign(form.value, { taskTitle, taskRequirement, attachFiles })
  }

  return { form, forgetTask }
}
