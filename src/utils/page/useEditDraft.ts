import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { isReplyLost, throwUnsent } from '@/api/failure'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { confirmAgain } from './askToLook'
import type { Beginning, Options } from './editDraftOptions'
import { useBusy } from './useBusy'
import { belongsTo, useEditDraftCopy } from './useEditDraftCopy'
import { returnedForm } from './useEditDraftReturn'
import { useLeaving } from './useLeaving'
import { useUnsavedWork } from './useUnsavedWork'

/**
 * Asks before a form's unsaved changes are left, and keeps a copy of them for an expired session or a
 * closed app. It returns only to the record that it began with, and never as unsaved once it may have
 * been sent. With a reader, `send` and the copy change only what the teacher has changed.
 */
export function useEditDraft<T, Stored = undefined>(
  name: string,
  {
    inSheet,
    discard,
    workOf,
    returnsAlone,
    isPending = () => false,
    beside,
    ...options
  }: Options<T> = {},
) {
  const isShown = ref(false)
  const leave = inSheet ? () => (isShown.value = false) : options.leave
  const copy = useEditDraftCopy<T>(name)
  const { uncovered } = useBusy()
  const hasLeft = useLeaving()
  const form = ref() as Ref<T | undefined>
  let beginning: Beginning<T, Stored> = {}
  /** The saved record as the form showed it, as JSON, to detect changes. */
  const opened = ref<string>()
  const isChanged = computed(
    () => form.value !== undefined && JSON.stringify(form.value) !== opened.value,
  )
  /** The form as the service may have it, as JSON: a reply is missing. */
  const sent = ref<string>()
  const isSent = computed(() => sent.value !== undefined)

  const workIn = (data: T) => JSON.stringify(workOf ? workOf(data) : data)
  const savedWork = computed(() => workIn(JSON.parse(opened.value!)))
  const sentWork = computed(() => sent.value && workIn(JSON.parse(sent.value)))
  const losesWork = () =>
    isPending() || (isChanged.value && workIn(form.value!) !== savedWork.value)

  /** Names the record that the form shows; empty for a new one. What was saved is the next one. */
  const originOf = ({ state, addedTo }: Beginning<T, Stored>) =>
    addedTo ? '' : state === undefined ? opened.value! : JSON.stringify(state)
  /** Gives the form its `draftId`. `start` does it, too. */
  const hold = (begun: Beginning<T, Stored>) => copy.hold(originOf(begun))

  /** Takes the loaded record and returns the form's initial value: the copy, if it belongs to it. */
  async function start(record: T, begun: Beginning<T, Stored> = {}): Promise<T> {
    beginning = begun
    opened.value = JSON.stringify(record)
    await hold(begun)
    // Left while it loaded, the page would ask about its form on another one.
    if (!(await uncovered())) return new Promise(() => {})
    const { addedTo } = begun
    const left = copy.get()
    const origin = originOf(begun)
    sent.value = undefined
    const returned =
      left && (await returnedForm(left, { record, origin, addedTo, leave, closed: copy.closed }))
    if (left && returned !== undefined) {
      if (beside) beside.value = left.beside
      return returned
    }
    if (!belongsTo(left, origin)) discard?.(record, false)
    else if (left.isSent && left.data !== undefined) discard?.(left.data, true)
    copy.remove()
    return record
  }

  function keepCopy() {
    const origin = originOf(beginning)
    const place = { origin, opened: beginning.read && opened.value, isSent: isSent.value }
    const isKept = workOf && !returnsAlone ? losesWork() : isChanged.value
    if (isKept || isSent.value) {
      const isAsSent = sent.value === JSON.stringify(form.value)
      const changed = { data: form.value, sent: isAsSent ? undefined : sent.value }
      copy.keep({ ...place, ...changed, beside: beside?.value })
    } else if (discard) copy.keepPlace(place)
    else copy.remove()
  }
  watch([form, () => beside?.value], ([data]) => data !== undefined && keepCopy(), { deep: true })

  /** After the changes were stored elsewhere on the phone: the service may have them, too. */
  function clearCopy() {
    opened.value = JSON.stringify(form.value)
    copy.remove()
  }
  /** After the changes were saved or discarded. */
  function clearDraft() {
    clearCopy()
    sent.value = undefined
  }

  /** From here on, the form shows what a colleague has changed, and no longer takes it for hers. */
  async function takeChanges({ read, formOf }: Beginning<T, Stored>) {
    const stored = await read!().catch(throwUnsent)
    const current = formOf ? formOf(stored) : (stored as never)
    const merged = mergeEdits(JSON.parse(opened.value!), form.value!, current)
    opened.value = JSON.stringify(current)
    if (!isSame(merged, form.value)) form.value = merged
    return stored
  }

  const isSending = ref(false)
  /**
   * `request` gets the form with the colleague's changes and, if the form has a reader, the record just
   * read, with fields that the form doesn't know.
   */
  async function send<R>(request: (form: T, stored: Stored) => Promise<R>): Promise<R> {
    const earlier = sent.value
    const { read, addedTo, looksFirst } = beginning
    if (earlier && addedTo && !looksFirst) await confirmAgain(addedTo, copy.closed, leave)
    isSending.value = true
    try {
      const stored = read ? await takeChanges(beginning) : (undefined as Stored)
      // Marked before, because the app may close without a reply.
      sent.value = JSON.stringify(form.value)
      keepCopy()
      const reply = await request(form.value!, stored)
      clearDraft()
      discard?.(form.value!, true)
      return reply
    } catch (error) {
      // A refusal doesn't tell what became of an earlier try.
      if (!isReplyLost(error)) sent.value = earlier
      keepCopy()
      throw error
    } finally {
      isSending.value = false
    }
  }

  onScopeDispose(() => {
    if (form.value === undefined || isSent.value || !hasLeft()) return
    clearDraft()
    discard?.(form.value, false)
  })

  const { goBack } = useUnsavedWork(
    // She may leave to look whether it was sent: only what has changed since would be lost.
    () =>
      (!inSheet || isShown.value) &&
      (isPending() || (losesWork() && workIn(form.value!) !== sentWork.value)),
    { isSending: () => isSending.value, leave: leave && dropAndLeave },
  )
  /** The form can be opened again on the same page. */
  async function dropAndLeave() {
    if (!isSent.value) clearDraft()
    await leave!()
  }

  /** Closing the sheet asks first, if something would be lost. */
  const isOpen = computed({
    get: () => isShown.value,
    set: (open) => void (open ? (isShown.value = true) : goBack()),
  })

  return {
    form,
    draftId: copy.draftId,
    hold,
    start,
    send,
    isSent,
    clearCopy,
    clearDraft,
    goBack,
    isOpen,
  }
}
