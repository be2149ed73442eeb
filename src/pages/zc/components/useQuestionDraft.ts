import { decodeQueryValue, usePage } from '@/platform/pages'
import { deepClone } from '@/utils/deepClone'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { removeDraft } from '@/utils/page/useEditDraftCopy'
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

/** As text. Fonts, the grid and the like are chosen again with a tap. */
const workIn = (question: unknown) =>
  JSON.stringify(question, (key, value) => (key === 'config' ? value?.title : value))

interface Options {
  /** What the opener has sent is changed there, too. */
  sharesWithOpener?: boolean
}

/** A question of word exercises while it is edited: see `useEditDraft`. */
export function useQuestionDraft<Question>(
  form: string,
  { sharesWithOpener = false }: Options = {},
) {
  const { id, zcId = id, of, step } = usePage().query
  /** What the work is with all that the opener has sent, and without it. */
  let received: { whole: string; bare: string } | undefined
  const draft = useEditDraft<Question>(['question', form, zcId, of].filter(Boolean).join('_'), {
    // Going back loses nothing that the opener has.
    workOf(question) {
      if (received && sharesWithOpener) return undefined
      const work = workIn(question)
      return work === received?.whole ? received.bare : work
    },
    returnsAlone: true,
  })

  let receive: (apply: (question: Question) => unknown) => void
  const message = new Promise<(question: Question) => unknown>((resolve) => (receive = resolve))
  let hasBegun = false

  /** What the opener sends to a sheet: it is kept for a closed app, but is no change by itself. */
  const change = (apply: (question: Question) => unknown) =>
    hasBegun ? whenLoaded(draft.form, apply) : receive(apply)

  async function beginSheet(question: Question) {
    // After a reload, the opener sends nothing. On a slow phone, it takes its time.
    const late = new Promise<undefined>((resolve) => setTimeout(resolve, 1000))
    const apply = of ? await Promise.race([message, late]) : undefined
    hasBegun = true
    if (!apply) return begin(question)
    const bare = deepClone(question)
    apply(question)
    const whole = JSON.stringify(question)
    received = { whole: workIn(question), bare: workIn(bare) }
    const begun = await begin(bare)
    return begun === bare || JSON.stringify(begun) === whole ? question : begun
  }

  const begin = (question: Question) =>
    draft.start(question, zcId ? { state: of } : { addedTo: questionList })

  /** After a closed app, the step before is no open page that would drop its copy by itself. */
  async function send<R>(request: () => Promise<R>): Promise<R> {
    const reply = await draft.send(request)
    if (step) removeDraft(decodeQueryValue(step))
    return reply
  }

  return { ...draft, send, change, begin, beginSheet }
}
