import { computed, ref } from 'vue'
import { isNothingFound } from '@/api/failure'
import { getQuestion, type EssayLanguage, type GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'
import { generalStandard, problemOfLoading } from '@/components/questions/standard'
import { toast } from '@/platform/dialogs'
import { userKey } from '@/platform/storage'

/** The grading standard of the last batch that was submitted. */
const lastKey = userKey<GradingStandard>('questionLink')

interface EssayForm {
  zwType: EssayLanguage
  quesInfo: GradingStandard
  openedFor?: string
}

/**
 * Unsent essays wait for a page of their language, and of the question that they were begun for or that
 * was chosen since. Those without one get that of the page. An address without these takes any.
 */
export const isGradedHere = (
  { zwType, quesInfo: { id }, openedFor }: EssayForm,
  page: { zwType?: string; questionId?: string },
) =>
  (!page.zwType || page.zwType === zwType) &&
  (!page.questionId || [id, openedFor].includes(page.questionId) || !(id || openedFor))

/** What essays are graded by. */
export function useEssayStandard() {
  const zwType = ref<EssayLanguage>('Chinese')
  const quesInfo = ref<GradingStandard>(generalStandard())
  /** The question that the teacher came from, once it is read. */
  const openedFor = ref<string>()
  let reading: Promise<void> | undefined

  /** Shows the question, unless the teacher chooses a standard before it has loaded. */
  async function readQuestion({ id, type }: Pick<GradingStandard, 'id' | 'type'>) {
    const shown = quesInfo.value
    const result = await getQuestion(id).catch((error) => ({ error }))
    if (quesInfo.value !== shown) return
    if (!('error' in result)) {
      quesInfo.value = { ...result, id, type }
      zwType.value = result.subject || zwType.value
    } else if (isNothingFound(result.error)) {
      quesInfo.value = generalStandard()
      if (lastKey.get()?.id === id) lastKey.remove()
      toast(problemOfLoading(result.error))
    } else if (shown.id !== id) {
      // Without a copy of it, the essays would be graded by another standard.
      toast(problemOfLoading(result.error))
    }
  }

  /** A standard that was kept is a copy of its question, which may have been changed since. */
  function refresh() {
    const { type } = quesInfo.value
    if (type !== StandardType.general) reading = readQuestion(quesInfo.value)
  }

  function startWithLast() {
    const last = lastKey.get()
    // A question can only be reused for essays in its own language.
    if (!last || (last.type !== StandardType.general && last.subject !== zwType.value)) return
    quesInfo.value = last
    refresh()
  }

  return {
    zwType,
    quesInfo,
    /** All of it, as it is stored with unsent essays. */
    form: computed<EssayForm>({
      get: () => ({ zwType: zwType.value, quesInfo: quesInfo.value, openedFor: openedFor.value }),
      set(form) {
        zwType.value = form.zwType
        quesInfo.value = form.quesInfo
        openedFor.value = form.openedFor
      },
    }),
    refresh,
    startWithLast,
    /** Does nothing where the essays were begun for it: another standard may have been chosen since. */
    startWithQuestion(id: string, type: StandardType) {
      if (openedFor.value === id) return refresh()
      reading = readQuestion({ id, type }).then(() => {
        if (quesInfo.value.id === id) openedFor.value = id
      })
    },
    /** Nothing is sent before the question is read. */
    whenRead: async () => reading,
    remember: () => lastKey.set(quesInfo.value),
  }
}
