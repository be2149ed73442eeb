import { reactive } from 'vue'

/** 'dismissed' (the back button, a tap outside) is not the same as 'refused'. */
export type ModalAnswer = 'confirmed' | 'refused' | 'deleted' | 'dismissed'

export interface ModalOptions {
  title?: string
  content: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** Confirming cannot be undone, so its button is red; 'cancel' where refusing is what destroys. */
  danger?: boolean | 'cancel'
  /** Names a third, red button that deletes what the question is about. "Not now" is no deletion. */
  deleteText?: string
}

/** The entries of a menu by their names. One that cannot be undone is marked, and shown in red. */
export type Menu = Record<string, (() => unknown) | { danger: true; run: () => unknown }>

interface Answerable<T> {
  answer: (answer: T) => void
}

/** What DialogLayer.vue shows, above all pages. */
export const dialogs = reactive({
  toast: undefined as { text: string } | undefined,
  loading: undefined as string | undefined,
  /** The first one is on the screen, the others wait. */
  modals: [] as Array<ModalOptions & Answerable<ModalAnswer>>,
  actions: undefined as
    | ({ title?: string; items: string[]; dangerous: string[] } & Answerable<number | undefined>)
    | undefined,
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

interface ToastOptions {
  duration?: number
  /** Leaves another one on the screen, which answers a tap of the teacher's. */
  yields?: boolean
}

/** Nothing for an empty text. */
export function toast(text: string, { duration = 2000, yields = false }: ToastOptions = {}) {
  if (!text || (yields && dialogs.toast)) return
  clearTimeout(toastTimer)
  dialogs.toast = { text }
  toastTimer = setTimeout(() => (dialogs.toast = undefined), duration)
}

/** Covers the app until `hideLoading`, so that nothing can be tapped twice. */
export function showLoading(text: string) {
  dialogs.loading = text
}

export function hideLoading() {
  dialogs.loading = undefined
}

export async function withLoading<T>(text: string, job: () => Promise<T>): Promise<T> {
  showLoading(text)
  try {
    return await job()
  } finally {
    hideLoading()
  }
}

/** Once `closed` resolves, nobody needs the answer any more: the question goes with its page. */
export function askModal(options: ModalOptions, closed?: Promise<void>): Promise<ModalAnswer> {
  return new Promise((resolve) => {
    const answer = (value: ModalAnswer) => {
      const place = dialogs.modals.findIndex((modal) => modal.answer === answer)
      if (place >= 0) dialogs.modals.splice(place, 1)
      resolve(value)
    }
    dialogs.modals.push({ ...options, answer })
    void closed?.then(() => answer('dismissed'))
  })
}

/** Before something takes the place of the teacher's work: "重新生成会覆盖当前的参考范文". */
export async function confirmReplace(consequence: string): Promise<boolean> {
  const content = `${consequence}，是否继续？`
  const answer = await askModal({ title: '提示', content, confirmText: '覆盖', danger: true })
  return answer === 'confirmed'
}

/** Shows an action sheet with the keys as labels, and awaits the chosen action. */
export async function chooseAction(actions: Menu, title?: string): Promise<void> {
  dialogs.actions?.answer(undefined)
  const items = Object.keys(actions)
  const dangerous = items.filter((name) => 'danger' in actions[name])
  const chosen = await new Promise<number | undefined>((resolve) => {
    const answer = (index?: number) => {
      dialogs.actions = undefined
      resolve(index)
    }
    dialogs.actions = { title, items, dangerous, answer }
  })
  if (chosen === undefined) return
  const action = actions[items[chosen]]
  await ('danger' in action ? action.run() : action())
}
