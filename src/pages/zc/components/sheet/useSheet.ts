import { nextTick, ref } from 'vue'
import {
  confirmSheetDrawn,
  getWordQuestion,
  type SheetForm,
  type WordQuestionForms,
} from '@/api/words/wordQuestions'
import type { QuestionZcType } from '@/api/words/zcType'
import { useQuestionDraft } from '@/pages/zc/components/useQuestionDraft'
import { useQuestionSaving } from '@/pages/zc/components/useQuestionSaving'
import { usePage } from '@/platform/pages'
import { whenLoaded } from '@/utils/page/whenLoaded'
import { completeQuestion } from './completeQuestion'
import { measurePage } from './pageInfo'
import { loadSheetFonts, type SheetFont } from './sheetFonts'

interface SheetOptions<Question> {
  /** The question of a new sheet. */
  create: () => Question
  /** The type whose list is shown after saving. */
  typeOf: (question: Question) => QuestionZcType
  /** Gives a question what older ones lack, before anything is changed. */
  prepare?: (question: Question) => void
  /** A question without content is not printed. */
  hasContent: (question: Question) => boolean
  fonts: readonly SheetFont[]
  /** When the sheet is drawn only with its fonts: their widths decide where lines break. */
  awaitsFonts: 'always' | 'inPrint' | 'never'
  /** What the opener has sent is changed there, too. */
  sharesWithOpener?: boolean
  /** Narrower than the window also in print. */
  hasMarginInPrint?: boolean
}

const screenMargin = 16
const columnWidth = 640

/**
 * A question as a printable A4 sheet. The teacher looks at it, changes and saves it; the service
 * opens the same page with `isPrint` to print it.
 */
export function useSheet<Form extends SheetForm>(
  form: Form,
  options: SheetOptions<WordQuestionForms[Form]>,
) {
  type Question = WordQuestionForms[Form]
  const { query } = usePage()
  const { id } = query
  const isPrint = Boolean(query.isPrint)

  const fonts = loadSheetFonts(options.fonts)
  const awaitsFonts =
    options.awaitsFonts === 'always' || (isPrint && options.awaitsFonts === 'inPrint')

  const draft = useQuestionDraft<Question>(form, options)
  /** Undefined until it has loaded. */
  const question = isPrint ? ref<Question>() : draft.form
  async function load(): Promise<Question> {
    const loading = id ? getWordQuestion(form, id) : options.create()
    const [loaded] = await Promise.all([loading, awaitsFonts && fonts])
    const whole = completeQuestion(loaded, options.create())
    options.prepare?.(whole)
    return isPrint ? whole : draft.beginSheet(whole)
  }

  const pageInfo = measurePage(
    isPrint
      ? window.innerWidth - (options.hasMarginInPrint ? screenMargin : 0)
      : Math.min(window.innerWidth, columnWidth) - screenMargin,
  )

  /** The service prints as soon as it finds the element that this adds. */
  const isReadyToPrint = ref(false)
  if (isPrint && id) {
    whenLoaded(question, async (loaded) => {
      await nextTick()
      if (!options.hasContent(loaded)) return
      await confirmSheetDrawn(form, loaded, id)
      isReadyToPrint.value = true
    })
  }

  const { saving, save } = useQuestionSaving(form, id, draft)
  const saveShown = () => {
    const shown = question.value as Question
    return save(shown, `zcType=${options.typeOf(shown)}`)
  }

  return {
    question,
    load,
    change: draft.change,
    isPrint,
    pageInfo,
    isReadyToPrint,
    saving,
    save: saveShown,
  }
}
