import { defaultHomeworkTitle } from '@/components/homework/defaultTitle'
import { normalizeAnswerConfig, type GradingMode } from '@/components/smartGrading/answerConfig'
import {
  newSettings,
  type SmartHomeworkContent,
} from '@/components/smartGrading/publishing/smartHomeworkForm'
import type { CardWork } from '@/utils/uploadWorks/storageKeys'
import { hasPictures } from '@/utils/uploadWorks/useWorkList'

/** How the works are graded, and the homework that classes are given instead. */
export interface FreeUploadForm extends Omit<SmartHomeworkContent, 'classIds' | 'scoreSetting'> {
  currentTag: GradingMode
}

/** What the teacher laid out and has not sent. */
export interface FreeUploadDraft extends FreeUploadForm {
  zwQuesList: CardWork[]
}

export const newForm = (subject: string, now: number): FreeUploadForm => ({
  currentTag: 'common',
  uploadAnswerConfig: normalizeAnswerConfig(),
  currentSubject: subject,
  taskTitle: defaultHomeworkTitle(subject, now, '星期'),
  taskRequirement: '',
  attachFiles: [],
  settings: newSettings(),
})

/** "参考答案" was tapped, and none is chosen. */
export const lacksAnswer = ({ currentTag, uploadAnswerConfig }: FreeUploadForm) =>
  currentTag === 'sample' && !uploadAnswerConfig.questionVO

/** Whether there is something to store: on the classes' tab, only pupils' pages count. */
export const isWorthKeeping = (draft: FreeUploadDraft, isForClasses: boolean) =>
  draft.zwQuesList.some(hasPictures) ||
  (!isForClasses && (draft.attachFiles.length > 0 || Boolean(draft.uploadAnswerConfig.questionVO)))

/** Whether a stored draft is offered: its attachments alone don't count. */
export const hasDraft = ({ zwQuesList, uploadAnswerConfig }: Partial<FreeUploadDraft>) =>
  zwQuesList?.some(hasPictures) || Boolean(uploadAnswerConfig?.questionVO)

/** What a draft lacks comes from the form of the page. */
export function restoredForm(
  current: FreeUploadForm,
  stored: Partial<FreeUploadForm>,
): FreeUploadForm {
  const uploadAnswerConfig = normalizeAnswerConfig(stored.uploadAnswerConfig)
  const { questionVO } = uploadAnswerConfig
  return {
    ...current,
    ...stored,
    uploadAnswerConfig,
    // The chooser shows "参考答案" only with an answer.
    currentTag: questionVO ? 'sample' : 'common',
    currentSubject: questionVO?.subject || stored.currentSubject || current.currentSubject,
    taskTitle: stored.taskTitle || current.taskTitle,
    settings: { ...current.settings, ...stored.settings },
  }
}
