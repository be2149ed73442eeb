import { computed, getCurrentInstance, onScopeDispose, provide, ref, watch, type Ref } from 'vue'
import { navigateBackOrHome } from '@/platform/pages'
import { useBusy } from './useBusy'
import { belongsTo, useEditDraftCopy } from './useEditDraftCopy'
import { returnedForm } from './useEditDraftReturn'
import { useEditDraftSending, type Adding, type Reader } from './useEditDraftSending'
import { useLeaving } from './useLeaving'
import { sheetDraft, useUnsavedWork } from './useUnsavedWork'

interface Options<T> {
  /** The form is the sheet that has `v-model:show="isOpen"`. */
  inSheet?: boolean
  /** Closes the form, where that is neither the page nor its sheet. */
  leave?: () => unknown
  /** Removes what is stored outside the form, such as its pictures; `isDone` once it was sent. */
  discard?: (form: T, isDone: boolean) => void
  /** What leaving would lose, where the form also has what a tap brings back, such as chosen classes. */
  workOf?: (form: T) => unknown
  /** After a closed app, the rest returns without such work, too. */
  returnsAlone?: boolean
  /** What isn't in the form yet would be lost, too: photos on their way. */
  isPending?: () => boolean
  /** What is chosen for this form and others: it returns with its changes, but alone isn't one. */
  beside?: Ref<unknown>
}

interface Beginning<T, Stored = unknown> extends Reader<T, Stored>, Adding {
  /** Tells the record apart, where the form has values that change by themselves. */
  state?: unknown
  /** Proposes anew what a copy of another day can't keep: a dated title, times. */
  renew?: (copy: T, then: number) => T
}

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
  if (inSheet && getCurrentInstance()) provide(sheetDraft, true)
  const copy = useEditDraftCopy<T>(name)
  const { uncovered } = useBusy()
  const hasLeft = useLeaving()
  const form = ref() as Ref<T | undefined>
  let beginning: Beginning<T, Stored> = {}
  let origin = ''
  let day = ''
  /** The saved record as the form showed it, as JSON, to detect changes. */
  const opened = ref<string>()
  const isChanged = computed(
    () => form.value !== undefined && JSON.stringify(form.value) !== opened.value,
  )
  /** The form as the service may have it, as JSON: a reply is missing. */
  const sent = ref<string>()
  const isSent = computed(() => sent.value !== undefined)

  const workIn = (data?: T) => JSON.stringify(workOf && data !== undefined ? workOf(data) : data)
  const savedWork = computed(() => workIn(JSON.parse(opened.value!)))
  const sentWork = computed(() => sent.value && workIn(JSON.parse(sent.value)))
  const losesWork = () =>
    (isPending() && (!inSheet || isShown.value)) ||
    (isChanged.value && workIn(form.value) !== savedWork.value)

  /** Gives the form its `draftId`. `start` does it, too. */
  const hold = (begun: Beginning<T, Stored>) => copy.hold(originOf(begun))

  /** Takes the loaded record and returns the form's initial value: the copy, if it belongs to it. */
  async function start(record: T, begun: Beginning<T, Stored> = {}): Promise<T> {
    beginning = { state: record, ...begun }
    await hold(beginning)
    // Left while it loaded, the page would ask about its form on another one.
    if (!(await uncovered())) return new Promise(() => {})
    const { addedTo, look = leave ?? navigateBackOrHome, merge, renew = (left) => left } = beginning
    const left = copy.get()
    origin = originOf(beginning)
    day = new Date().toDateString()
    opened.value = JSON.stringify(record)
    sent.value = undefined
    const place = { addedTo: left?.addedTo ?? addedTo, look, closed: copy.closed }
    const returned = left && (await returnedForm(left, { record, merge, origin, ...place }))
    if (left && returned !== undefined) {
      if (beside) beside.value = left.beside
      return left.day === day ? returned : renew(returned, Date.parse(left.day))
    }
    if (!belongsTo(left, origin)) discard?.(record, false)
    else if (left.isSent && left.data !== undefined) discard?.(left.data, true)
    copy.remove()
    return record
  }

  function keepCopy() {
    const { read, addedTo } = beginning
    const place = { origin, opened: read && opened.value, day, isSent: isSent.value, addedTo }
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
  /** The changes of a saved record become a new one. */
  const addTo = (place: string) => (beginning.addedTo = place)

  function settle() {
    clearDraft()
    discard?.(form.value!, true)
  }
  const { isSending, send } = useEditDraftSending<T, Stored>(
    {
      form,
      opened,
      sent,
      keepCopy,
      settle,
      leave: leave ?? navigateBackOrHome,
      closed: copy.closed,
    },
    () => beginning,
  )

  onScopeDispose(() => {
    if (form.value === undefined || isSent.value || !hasLeft()) return
    clearDraft()
    discard?.(form.value, false)
  })

  const { goBack } = useUnsavedWork(
    // She may leave to look whether it was sent: only what has changed since would be lost.
    () =>
      (!inSheet || isShown.value) &&
      (isPending() || (losesWork() && workIn(form.value) !== sentWork.value)),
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
    addTo,
    isChanged,
    isSent,
    clearCopy,
    clearDraft,
    goBack,
    isOpen,
  }
}

const originOf = ({ state, addedTo }: { state?: unknown; addedTo?: string }) =>
  addedTo ? '' : JSON.stringify(state)
