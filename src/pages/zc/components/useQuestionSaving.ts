import {
  saveWordQuestion,
  type WordQuestionForm,
  type WordQuestionForms,
} from '@/api/words/wordQuestions'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'

const list = 'pages/index/ZcQuestionPage/index'

/** Saves a question, and then shows the list of its type. Without an id it is a new one. */
export function useQuestionSaving<Form extends WordQuestionForm>(
  form: Form,
  id: string | undefined,
  draft: { send: <T>(request: () => Promise<T>) => Promise<T> },
) {
  const { busy, run, hasLeft, send } = useFormSending(undefined, draft.send)
  /** What was saved last, as text. */
  let saved = ''

  const save = (question: WordQuestionForms[Form], listQuery: string) =>
    run(async () => {
      const text = JSON.stringify(question)
      // If only the list failed to open, saving again would store a new question twice.
      if (text !== saved) await send('正在保存', () => saveWordQuestion(form, question, id))
      saved = text
      // Going back to a step, and on from there, would store the question twice, or an older state.
      const closes = [list, 'wordQuestion']
      if (!hasLeft()) await replacePage(`/${list}?${listQuery}`, { closes })
      toast('保存成功')
    }, '保存失败')

  return { saving: busy, save }
}
