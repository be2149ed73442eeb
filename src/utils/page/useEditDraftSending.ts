import { ref, type Ref } from 'vue'
import { isReplyLost, throwUnsent } from '@/api/failure'
import { isSame, mergeEdits } from '@/utils/mergeEdits'

/** How the record that a form edits is read again: a colleague may have changed it. */
export interface Reader<T, Stored> {
  read?: () => Promise<Stored>
  /** Left out where the form is the record. */
  formOf?: (stored: Stored) => T
  /** For a form with more than `mergeEdits` knows. */
  merge?: typeof mergeEdits<T>
}

interface Draft<T> {
  form: Ref<T | undefined>
  /** The record that the form began with, as JSON. */
  opened: Ref<string | undefined>
  isSent: Ref<boolean>
  keepCopy: () => void
  /** The form is saved as it is. */
  settle: () => void
}

/** Sends a form: its changes go into the record as it is by then. */
export function useEditDraftSending<T, Stored>(
  { form, opened, isSent, keepCopy, settle }: Draft<T>,
  reader: () => Reader<T, Stored>,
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
   * read, with fields that the form doesn't know.
   */
  async function send<R>(request: (form: T, stored: Stored) => Promise<R>): Promise<R> {
    // A refusal doesn't tell what became of an earlier try.
    const wasSent = isSent.value
    isSending.value = true
    try {
      const stored = reader().read ? await takeChanges(reader()) : (undefined as Stored)
      // Marked before, because the app may close without a reply.
      isSent.value = true
      keepCopy()
      const reply = await request(form.value!, stored)
      settle()
      return reply
    } catch (error) {
      isSent.value = wasSent || isReplyLost(error)
      keepCopy()
      throw error
    } finally {
      isSending.value = false
    }
  }

  return { isSending, send }
}
