/*
 * Turns a stored homework into the form that the editor works on, and the edited form back into
 * the record to send. The form holds only what can be edited, so changedHomework needs the stored
 * record again for all the other fields.
 */
import type { EssayHomeworkForm, EssayHomeworkRecord, PublishParams } from '@/api/homework/homework'
import type { EssayLanguage } from '@/api/questions/questions'
import { keepPublished, publishParamsOf } from '@/components/homework/PublishSettings/publishParams'
import { reminderToSend } from '@/components/homework/times/homeworkTimes'
import { newPrompt } from '@/components/questions/promptForm/newPrompt'
import { homeworkEditor } from '@/components/questions/promptForm/promptEditors'
import { toForm, toQuestion, type PromptForm } from '@/components/questions/promptForm/promptForm'
import { generalStandard } from '@/components/questions/standard'

export interface HomeworkForm {
  name: string
  prompt: PromptForm
  publish: PublishParams
}

export const newForm = (language?: EssayLanguage): HomeworkForm => ({
  name: '',
  prompt: newPrompt(homeworkEditor, language),
  publish: publishParamsOf(),
})

/** Without a question, a homework is graded by the general standard. */
export function formOf({
  name,
  subject,
  questionInfo,
  ...stored
}: EssayHomeworkRecord): HomeworkForm {
  // The general standard takes the subject of the homework. A stored question keeps its own, and
  // only without one falls back to the homework's, then to Chinese.
  const question = questionInfo ?? { ...generalStandard(), subject }
  return {
    name: name ?? '',
    prompt: toForm(
      { ...question, subject: question.subject ?? subject ?? 'Chinese' },
      homeworkEditor,
    ),
    publish: publishParamsOf(stored),
  }
}

/** The whole record with the changes. */
export function changedHomework(
  stored: EssayHomeworkRecord,
  form: HomeworkForm,
): EssayHomeworkForm {
  // It may have been published since the form was opened.
  const { name, prompt, publish } = keepPublished(form, stored)
  // The earlier limit goes along so that a removed one can be told apart: 500 before and null now
  // adds clearWordNumMax.
  const questionInfo = toQuestion(prompt, stored.questionInfo?.wordNumMax)
  const remindTime = reminderToSend(publish.remindTime, Date.now())
  // The order matters: the form overrides what is stored, and remindTime comes last to replace the
  // one within publish.
  return { ...stored, name, questionInfo, ...publish, remindTime }
}
