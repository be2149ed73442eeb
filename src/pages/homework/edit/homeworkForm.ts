import type { EssayHomeworkForm, EssayHomeworkRecord, PublishParams } from '@/api/homework/homework'
import type { EssayLanguage } from '@/api/questions/questions'
import { newPrompt } from '@/components/questions/promptForm/newPrompt'
import { homeworkEditor } from '@/components/questions/promptForm/promptEditors'
import { toForm, toQuestion, type PromptForm } from '@/components/questions/promptForm/promptForm'

export interface HomeworkForm {
  name: string
  prompt: PromptForm
  /** Missing until the teacher changes it. */
  publish?: PublishParams
}

/** A homework that is graded by the general standard shows the question it could have instead. */
export function formOf(
  { name, subject, questionInfo }: Partial<EssayHomeworkRecord>,
  language?: EssayLanguage,
): HomeworkForm {
  const prompt = questionInfo
    ? toForm(
        { ...questionInfo, subject: questionInfo.subject ?? subject ?? 'Chinese' },
        homeworkEditor,
      )
    : newPrompt(homeworkEditor, subject ?? language)
  return { name: name ?? '', prompt }
}

/** The whole record with the changes. The general standard stays unless its question was changed. */
export function changedHomework(
  stored: EssayHomeworkRecord,
  { name, prompt }: HomeworkForm,
  publish: PublishParams,
): EssayHomeworkForm {
  const { questionInfo } = stored
  const isGeneral = !questionInfo && isSame(prompt, formOf(stored).prompt)
  return {
    ...stored,
    name,
    questionInfo: isGeneral ? null : toQuestion(prompt, questionInfo?.wordNumMax),
    ...publish,
  }
}

const isSame = (one: PromptForm, other: PromptForm) => JSON.stringify(one) === JSON.stringify(other)
