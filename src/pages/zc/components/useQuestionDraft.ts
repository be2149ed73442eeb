import { usePage } from '@/platform/pages'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { whenLoaded } from '@/utils/page/whenLoaded'

/** Where a teacher finds the questions that she has saved. */
export const questionList = '题目列表'

/**
 * Names what a page is opened with, as `of` in its address: a closed app then finds the unsaved work
 * on just that again.
 */
export function nameOf(content: unknown): string {
  const text = JSON.stringify(content)
  let sum = 0
  for (let index = 0; index < text.length; index += 1) {
    sum = (Math.imul(sum, 31) + text.charCodeAt(index)) | 0
  }
  return String(sum >>> 0)
}

interface Options {
  /** What the opener has sent is changed there, too. */
  sharesWithOpener?: boolean
}

/** A question of word exercises while it is edited: see `useEditDraft`. */
export function useQuestionDraft<Question>(
  form: string,
  { sharesWithOpener = false }: Options = {},
) {
  const { id, zcId = id, of } = usePage().query
  let hasReceived = false
  const draft = useEditDraft<Question>(['question', form, zcId, of].filter(Boolean).join('_'), {
    // Going back then loses nothing.
    workOf: (question) => (sharesWithOpener && hasReceived ? undefined : question),
  })

  let receive: (apply: (question: Question) => unknown) => void
  const received = new Promise<(question: Question) => unknown>((resolve) => (receive = resolve))
  let hasBegun = false

  /** What the opener sends to a sheet belongs to the question as it was opened. */
  const change = (apply: (question: Question) => unknown) =>
    hasBegun ? whenLoaded(draft.form, apply) : receive(apply)

  async function beginSheet(question: Question) {
    // After a reload, the opener sends nothing. On a slow phone, it takes its time.
    const late = new Promise<undefined>((resolve) => setTimeout(resolve, 1000))
    const apply = of ? await Promise.race([received, late]) : undefined
    hasBegun = true
    hasReceived = apply !== undefined
    apply?.(question)
    return begin(question)
  }

  const begin = (question: Question) =>
    draft.start(question, zcId ? { state: of ?? question } : { addedTo: questionList })

  return { ...draft, change, begin, beginSheet }
}
