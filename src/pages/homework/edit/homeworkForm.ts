import type { EssayHomeworkForm, EssayHomeworkRecord, PublishParams } from '@/api/homework/homework'
import type { EssayLanguage } from '@/api/questions/questions'
import { keepPublished, publishParamsOf } from '@/components/homework/PublishSettings/publishParams'
import { newPrompt } from '@/components/questions/promptForm/newPrompt'
import { homeworkEditor } from '@/components/questions/promptForm/promptEditors'
import { toForm, toQuestion, type PromptForm } from '@/components/questions/promptForm/promptForm'
import { deepClone } from '@/utils/deepClone'
import { isSame } from '@/utils/mergeEdits'

export interface HomeworkForm {
  name: string
  prompt: PromptForm
  /** The question shown for a homework that has none, to see whether the teacher changes it. */
  proposal?: PromptForm
  publish: PublishParams
}

/** A homework that is graded by the general standard shows the question it could have instead. */
export function formOf(
  { name, subject, questionInfo, ...stored }: Partial<EssayHomeworkRecord>,
  language?: EssayLanguage,
): HomeworkForm {
  const common = { name: name ?? '', publish: publishParamsOf(stored) }
  if (!questionInfo) {
    const prompt = newPrompt(homeworkEditor, subject ?? language)
    return { ...common, prompt, proposal: deepClone(prompt) }
  }
  const question = { ...questionInfo, subject: questionInfo.subject ?? subject ?? 'Chinese' }
  return { ...common, prompt: toForm(question, homeworkEditor) }
}

/** The whole record with the changes. The general standard stays unless its question was changed. */
export function changedHomework(
  stored: EssayHomeworkRecord,
  form: HomeworkForm,
): EssayHomeworkForm {
  // It may have been published since the form was opened.
  const { name, prompt, proposal, publish } = keepPublished(form, stored)
  const { questionInfo } = stored
  const isGeneral = !questionInfo && proposal && isSame(toQuestion(prompt), toQuestion(proposal))
  return {
    ...stored,
    name,
    questionInfo: isGeneral ? null : toQuestion(prompt, questionInfo?.wordNumMax),
    ...publish,
  }
}
