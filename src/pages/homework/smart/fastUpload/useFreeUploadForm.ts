import { computed, ref } from 'vue'
import { defaultHomeworkTitle, titleDate } from '@/components/homework/defaultTitle'
import { ownSubject } from '@/components/homework/ownSubject'
import { renewedTimes, smartReminders } from '@/components/homework/times/homeworkTimes'
import { normalizeAnswerConfig, type GradingMode } from '@/components/smartGrading/answerConfig'
import {
  newSettings,
  type SmartHomeworkContent,
} from '@/components/smartGrading/publishing/smartHomeworkForm'
import { defaultScoreSetting } from '@/pages/homework/smart/components/scoreSettings'

/** How the works are graded, and the homework that classes are given instead. */
export interface FreeUploadForm extends SmartHomeworkContent {
  currentTag: GradingMode
  /** The day that the title names, and that the times were chosen on. */
  day: string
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
  day: new Date().toDateString(),
})

const dateIn = ({ day }: FreeUploadForm) => titleDate(Date.parse(day), '星期')

/** The teacher has written something of the homework for classes. */
export const hasTask = (form: FreeUploadForm) =>
  Boolean(form.taskRequirement.trim() || form.attachFiles.length) ||
  !form.taskTitle.startsWith(dateIn(form))

/** The title, for a form that may be open since yesterday. */
export const titleOfToday = (form: FreeUploadForm) =>
  form.taskTitle.replace(dateIn(form), titleDate(Date.now(), '星期'))

/** On a later day, the title's date and the times are proposed anew. */
function renewed(form: FreeUploadForm): FreeUploadForm {
  const fresh = newForm(form.currentSubject)
  if (form.day === fresh.day) return form
  return {
    ...form,
    day: fresh.day,
    taskTitle: titleOfToday(form),
    settings: renewedTimes(form.settings, Date.parse(form.day), {
      ...smartReminders,
      now: Date.now(),
    }),
  }
}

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

  /** The form as it is stored with unsent works. */
  const stored = computed({
    get: () => form.value,
    set: (restored) => (form.value = renewed(restored)),
  })

  /** Classes have the homework now: nothing of it is unsent. */
  function forgetTask() {
    const { taskTitle, taskRequirement, attachFiles, day } = newForm(form.value.currentSubject)
    Object.assign(form.value, { taskTitle, taskRequirement, attachFiles, day })
  }

  return { form, stored, forgetTask }
}
