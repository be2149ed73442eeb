import type { Ref } from 'vue'

/** What `useEditDraft` has to know of a form. */
export interface Options<T> {
  /** The form is the sheet that has `v-model:show="isOpen"`. */
  inSheet?: boolean
  /** Closes the form, where neither going back nor closing its sheet does. */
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

/** How the record that a form edits is read again: a colleague may have changed it. */
export interface Reader<T, Stored> {
  read?: () => Promise<Stored>
  /** Left out where the form is the record. */
  formOf?: (stored: Stored) => T
}

/** The record that a form begins with. */
export interface Beginning<T, Stored = unknown> extends Reader<T, Stored> {
  /** Tells the record apart, where the form has values that change by themselves. */
  state?: unknown
  /** Where the teacher finds what the form adds. */
  addedTo?: string
  /** The request finds out by itself whether the service has an earlier one. */
  looksFirst?: boolean
}
