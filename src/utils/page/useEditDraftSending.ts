import { ref, type Ref } from 'vue'
import { isReplyLost, throwUnsent } from '@/api/failure'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { confirmAgain } from './askToLook'

/** How the record that a form edits is read again: a colleague may have changed it. */
export interface Reader<T, Stored> {
  read?: () => Promise<Stored>
  /** Left out where the form is the record. */
  formOf?: (stored: Stored) => T
  /** For a form with more than `mergeEdits` knows. */
  merge?: typeof mergeEdits<T>
}

/** A form that adds something. */
export interface Adding {
  /** Where the teacher finds what the form adds. */
  addedTo?: string
  /** Opens that place, where leaving the form doesn't lead there. */
  look?: () => unknown
  /** The request finds out by itself whether the service has an earlier one. */
  looksFirst?: boolean
}

interface Draft<T> {
  form: Ref<T | undefined>
  /** The record that the form began with, as JSON. */
  opened: Ref<string | undefined>
  /** The form as the service may have it, as JSON. */
  sent: Ref<string | undefined>
  keepCopy: () => void
  /** The form is saved as it is. */
  settle: () => void
  /** Closes the form, so that she can look there. */
  leave: () => unknown
  /** The form was left. */
  closed: Promise<void>
}

/** Sends a form: its changes go into the record as it is by then. */
export function useEditDraftSending<T, Stored>(
  { form, opened, sent, keepCopy, settle, leave, closed }: Draft<T>,
  beginning: () => Reader<T, Stored> & Adding,
) {
  const isSending = ref(false)

  /** From here on, the form shows what the colleague has changed, and no longer takes it for hers. */
  async function takeChanges({ read, formOf, merge = mergeEdits }: Reader<T, Stored>) {
    const stored = await read!().catch(throwUnsent)
    const current = formOf ? formOf(stored) : (stored as never)
    const merged = merge(JSON.parse(opened.value!), form.value!, current)
    opened.value = JSON.stringify(current)
    if (!isSame(merged, form.value)) form.value = merged
    return stored
  }

  /**
   * `request` gets the form with the colleague's changes and, if the form has a reader, the record just
   * read, with fields that the form doesn't know. `earlier` is the form as it was sent before without a
   * reply.
   */
  async function send<R>(
    request: (form: T, stored: Stored, earlier?: T) => Promise<R>,
  ): Promise<R> {
    const earlier = sent.value
    const { read, addedTo, look = leave, looksFirst } = beginning()
    if (earlier && addedTo && !looksFirst) await confirmAgain(addedTo, look, closed)
    isSending.value = true
    try {
      const stored = read ? await takeChanges(beginning()) : (undefined as Stored)
      // Marked before, because the app may close without a reply.
      sent.value = JSON.stringify(form.value)
      keepCopy()
      const reply = await request(form.value!, stored, earlier && JSON.parse(earlier))
      settle()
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

  return { isSending, send }
}
