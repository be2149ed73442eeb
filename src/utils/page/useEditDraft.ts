import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { isReplyLost } from '@/api/failure'
import { askModal, toast } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { userKey, type StorageKey } from '@/platform/storage'
import { useUserStore } from '@/stores/modules/user'
import { mergeEdits } from '@/utils/mergeEdits'
import { holdLeft, holdNew } from './draftPlaces'
import { useBusy } from './useBusy'
import { useUnsavedWork } from './useUnsavedWork'

interface Copy<T> {
  /** The record that the form began with, as JSON; empty for a new one. */
  origin: string
  /** When its dated title and its times were proposed. */
  day: string
  /** Missing while nothing was changed. */
  data?: T
  beside?: unknown
  /** The service may have it. */
  isSent: boolean
}

interface Options<T> {
  /** Closes the form, where that isn't the page. */
  leave?: () => unknown
  /** Removes what is stored outside the form, such as its pictures; `isDone` once it was sent. */
  discard?: (form: T, isDone: boolean) => void
  /** What leaving would lose, where the form also keeps how far the teacher has come. */
  workOf?: (form: T) => unknown
  /** What is chosen for this form and others: it returns with its changes, but alone isn't one. */
  beside?: Ref<unknown>
}

interface Beginning<T> {
  /** Tells the record apart, where the form has values that change by themselves. */
  state?: unknown
  /** Where the teacher finds what the form adds. */
  addedTo?: string
  /** Proposes anew what a copy of another day can't keep: a dated title, times. */
  renew?: (copy: T, then: number) => T
}

const prefix = 'editDraft_'

/** Deletes the copy of a form that was saved on another page, by its `draftId`. */
export const removeDraft = (draftId: string) => draftKey(prefix + draftId).remove()

/**
 * Asks before a form's unsaved changes are left, and keeps a copy of them for an expired session or a
 * closed app. It returns only to the record that it began with, and never as unsaved once it may have
 * been sent. The same form on another page, also in another window, has a copy of its own.
 */
export function useEditDraft<T>(name: string, { leave, discard, workOf, beside }: Options<T> = {}) {
  /** Where the copy is stored, from the start on. */
  let key: StorageKey<Copy<T>>
  /** For what is stored outside the form: unlike `name`, no other open page has it. */
  const draftId = ref(name)
  const { uncovered } = useBusy()
  const user = useUserStore()
  const form = ref() as Ref<T | undefined>
  let origin = ''
  let day = ''
  /** The saved record as JSON, to detect changes. */
  const stored = ref<string>()
  const isChanged = computed(
    () => form.value !== undefined && JSON.stringify(form.value) !== stored.value,
  )
  const savedWork = computed(() => workOf && JSON.stringify(workOf(JSON.parse(stored.value!))))
  const losesWork = () =>
    isChanged.value && (!workOf || JSON.stringify(workOf(form.value!)) !== savedWork.value)
  /** The service may have the form: a reply is missing. */
  const isSent = ref(false)
  const isSending = ref(false)

  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))
  let holding: Promise<void> | undefined
  /** Gives the form its `draftId`. `start` does it, too. */
  const hold = (beginning: Beginning<T>) => (holding ??= findPlace(originOf(beginning)))
  async function findPlace(begun: string) {
    const first = prefix + name
    const isWanted = (place: string) => {
      const copy = draftKey<Copy<T>>(place).get()
      return copy?.data !== undefined && copy.origin === begun
    }
    const place =
      (await holdLeft(first, isWanted)) ?? (await holdLeft(first)) ?? (await holdNew(first))
    void closed.then(place.release)
    key = draftKey(place.name)
    draftId.value = place.name.slice(prefix.length)
  }

  /** Takes the loaded record and returns the form's initial value: the copy, if it belongs to it. */
  async function start(
    record: T,
    { state = record, addedTo, renew = (copy) => copy }: Beginning<T> = {},
  ): Promise<T> {
    await hold({ state, addedTo })
    // Left while it loaded, the page would ask about its form on another one.
    if (!(await uncovered())) return new Promise(() => {})
    const copy = key.get()
    origin = originOf({ state, addedTo })
    day = new Date().toDateString()
    stored.value = JSON.stringify(record)
    isSent.value = false
    if (copy?.data !== undefined && JSON.stringify(copy.data) !== stored.value) {
      if (copy.origin !== origin) toast(outdatedText(copy))
      // A record that is as before has not taken the changes; of a new one, only the teacher can tell.
      else if (!copy.isSent || !addedTo || (await isStillWanted(addedTo, closed))) {
        toast('已恢复上次没有保存的修改')
        if (beside) beside.value = copy.beside
        return copy.day === day ? copy.data : renew(copy.data, Date.parse(copy.day))
      } else discard?.(copy.data, true)
    }
    if (copy?.origin !== origin) discard?.(record, false)
    key.remove()
    return record
  }

  function keepCopy() {
    if (isChanged.value || isSent.value) {
      const copy = { origin, day, data: form.value, beside: beside?.value, isSent: isSent.value }
      // When the phone is full, an older text stays: it may have been sent as a part of this one.
      const older = key.set(copy) ? undefined : key.get()
      if (older) key.set({ ...older, isSent: isSent.value })
      return
    }
    key.remove()
    // Pictures that are still on their way return to the same record. They alone are no draft.
    if (discard) userKey<Copy<T>>(key.name).set({ origin, day, isSent: false })
  }
  watch([form, () => beside?.value], ([data]) => data !== undefined && keepCopy(), { deep: true })

  /** Deletes the copy, after the changes were saved or discarded. */
  function clearDraft() {
    stored.value = JSON.stringify(form.value)
    isSent.value = false
    key.remove()
  }

  /** Sends the form. Its copy is marked before, because the app may close without a reply. */
  async function send<R>(request: () => Promise<R>): Promise<R> {
    // A refusal doesn't tell what became of an earlier try.
    const wasSent = isSent.value
    isSending.value = true
    isSent.value = true
    keepCopy()
    try {
      const reply = await request()
      clearDraft()
      discard?.(form.value!, true)
      return reply
    } catch (error) {
      isSent.value = wasSent || isReplyLost(error)
      keepCopy()
      throw error
    } finally {
      isSending.value = false
    }
  }

  /** What was changed, put into the record as it is now: a colleague may have changed the rest. */
  const mergedInto = (current: T): T => mergeEdits(JSON.parse(stored.value!), form.value!, current)

  onScopeDispose(() => {
    if (form.value === undefined || isSent.value || !user.isLogin) return
    clearDraft()
    discard?.(form.value, false)
  })

  const { goBack } = useUnsavedWork(
    // She may leave to look whether it was sent.
    () => losesWork() && !isSent.value,
    { isSending: () => isSending.value, leave: leave && dropAndLeave },
  )
  /** The form can be opened again on the same page. */
  async function dropAndLeave() {
    if (!isSent.value) clearDraft()
    await leave!()
  }

  return { form, draftId, hold, start, send, mergedInto, isSent, clearDraft, goBack }
}

const originOf = <T>({ state, addedTo }: Beginning<T>) => (addedTo ? '' : JSON.stringify(state))

const sentText = (place: string) => `上次的内容可能已经提交，请先到${place}查看`

const outdatedText = ({ isSent }: Copy<unknown>) =>
  isSent ? '上次的修改可能已经保存，请核对' : '内容已有更新，上次的修改没有恢复，请核对'

async function isStillWanted(place: string, closed: Promise<void>) {
  const question = {
    title: '请先确认是否已提交',
    content: `${sentText(place)}，没有找到再恢复。`,
    confirmText: '恢复',
    cancelText: '不恢复',
    danger: 'cancel',
  } as const
  const answer = await askModal(question, closed)
  // The form would write over the copy, so it doesn't open.
  if (answer === 'dismissed') throw { msg: sentText(place) }
  return answer === 'confirmed'
}
