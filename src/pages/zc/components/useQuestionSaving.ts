import {
  saveWordQuestion,
  type WordQuestionForm,
  type WordQuestionForms,
} from '@/api/words/wordQuestions'
import { toast } from '@/platform/dialogs'
import { replacePage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

/**
 * Pages on the way to a saved question. Going back to one of them, and on from there, would store a
 * new question twice, or an older state of a stored one.
 */
const finishedPages = [
  'pages/index/ZcQuestionPage/index',
  'pages/zc/chinese/blankTextSelect',
  'pages/zc/chinese/pyToWord/wordSelect',
  'pages/zc/chinese/scene/index',
  'pages/zc/chinese/sceneDictation/index',
  'pages/zc/chinese/textBlank/textSelect',
  'pages/zc/chinese/wordTextSelect',
  'pages/zc/english/dictation/index',
  'pages/zc/english/wordSelect',
]

/** Saves a question, and then shows the list of its type. Without an id it is a new one. */
export function useQuestionSaving<Form extends WordQuestionForm>(form: Form, id?: string) {
  const { busy, run, uncovered } = useBusy()
  /** What was saved last, as text. */
  let saved = ''

  const save = (question: WordQuestionForms[Form], listQuery: string) =>
    run(async () => {
      const text = JSON.stringify(question)
      // If only the list failed to open, saving again would store a new question twice.
      if (text !== saved) await saveWordQuestion(form, question, id)
      saved = text
      const list = `/pages/index/ZcQuestionPage/index?${listQuery}`
      if (await uncovered()) await replacePage(list, { closes: finishedPages })
      toast('保存成功')
    }, '保存失败')

  return { saving: busy, save }
}
