import type { Ref } from 'vue'
import {
  saveWordQuestion,
  type WordQuestionForm,
  type WordQuestionForms,
} from '@/api/words/wordQuestions'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'
import { useChangedQuestion } from './useChangedQuestion'
import { questionList } from './useQuestionDraft'

const list = 'pages/index/ZcQuestionPage/index'

/** Saves a question, and then shows the list of its type. Without an id it is a new one. */
export function useQuestionSaving<Form extends WordQuestionForm, Edited>(
  form: Form,
  id: string | undefined,
  draft: {
    form: Ref<Edited | undefined>
    isChanged: () => boolean
    addTo: (place: string) => unknown
    send: <T>(request: (edited: Edited) => Promise<T>) => Promise<T>
  },
) {
  const { busy, run, hasLeft, send } = useFormSending(undefined, draft.send)
  const findTarget = useChangedQuestion(id)
  /** What was saved last, as text. */
  let saved = ''

  const save = (toQuestion: (edited: Edited) => WordQuestionForms[Form], listQuery: string) =>
    run(async () => {
      const shown = () => JSON.stringify(toQuestion(draft.form.value!))
      // If only the list failed to open, saving again would store a new question twice.
      if (shown() !== saved) {
        const target = await findTarget(draft.isChanged())
        if (!target) return
        if (!target.id) draft.addTo(questionList)
        await send('正在保存', (edited) => saveWordQuestion(form, toQuestion(edited), target.id))
      }
      saved = shown()
      // Going back to a step, and on from there, would store the question twice, or an older state.
      const closes = [list, 'wordQuestion']
      if (!hasLeft()) await replacePage(`/${list}?${listQuery}`, { closes })
      toast('保存成功')
    }, '保存失败')

  return { saving: busy, save }
}
