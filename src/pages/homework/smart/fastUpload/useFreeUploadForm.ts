import { computed, ref } from 'vue'
import { defaultHomeworkTitle } from '@/components/homework/defaultTitle'
import { ownSubject } from '@/components/homework/ownSubject'
import { normalizeAnswerConfig, type GradingMode } from '@/components/smartGrading/answerConfig'
import {
  newSettings,
  type SmartHomeworkContent,
} from '@/components/smartGrading/publishing/smartHomeworkForm'

/** How the works are graded, and the homework that classes are given instead. */
export interface FreeUploadForm extends Omit<SmartHomeworkContent, 'classIds' | 'scoreSetting'> {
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
  settings: newSettings(),
  day: new Date().toDateString(),
})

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
    set(restored) {
      const { day, taskTitle, settings } = form.value
      const isOld = restored.day !== day
      form.value = {
        ...restored,
        // The chooser shows "参考答案" only with an answer.
        currentTag: restored.uploadAnswerConfig.questionVO ? 'sample' : 'common',
        ...(isOld && { day, taskTitle, settings }),
      }
    },
  })

  return { form, stored }
}
