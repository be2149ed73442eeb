import { onScopeDispose, ref } from 'vue'
import { draftKey } from '@/platform/drafts'
import { userKey, type StorageKey } from '@/platform/storage'
import { holdLeft, holdNew } from './draftPlaces'

/** What a closed app leaves of a form. */
export interface Copy<T> {
  /** Names the record that was changed; empty for a new one. */
  origin: string
  /** That record as the form showed it, as JSON, where changes can be put into a newer one. */
  opened?: string
  /** Missing while nothing was changed. */
  data?: T
  beside?: unknown
  /** The service may have it. */
  isSent: boolean
  /** What was sent, as JSON, where the form was changed since. */
  sent?: string
}

/** Whether the copy, and what is stored beside it, is one of this record. */
export const belongsTo = <T>(copy: Copy<T> | undefined, origin: string): copy is Copy<T> =>
  copy !== undefined && (copy.origin === origin || copy.opened !== undefined)

const prefix = 'editDraft_'

/** Deletes the copy of a form that was saved on another page, by its `draftId`. */
export const removeDraft = (draftId: string) => draftKey(prefix + draftId).remove()

/** Where a form's copy is stored. The same form on another page, also in another window, has its own. */
export function useEditDraftCopy<T>(name: string) {
  let key: StorageKey<Copy<T>>
  /** For what is stored outside the form: unlike `name`, no other open page has it. */
  const draftId = ref(name)
  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))

  let holding: Promise<void> | undefined
  /** Gives the form its `draftId`, if possible that of a copy from this `origin`. */
  const hold = (origin: string) => (holding ??= findPlace(origin))
  async function findPlace(origin: string) {
    const first = prefix + name
    const isWanted = (place: string) => {
      const copy = draftKey<Copy<T>>(place).get()
      return belongsTo(copy, origin) && copy.data !== undefined
    }
    const place =
      (await holdLeft(first, isWanted)) ?? (await holdLeft(first)) ?? (await holdNew(first))
    void closed.then(place.release)
    key = draftKey(place.name)
    draftId.value = place.name.slice(prefix.length)
  }

  function keep(copy: Copy<T>) {
    // When the phone is full, an older text stays: it may have been sent as a part of this one.
    const older = key.set(copy) ? undefined : key.get()
    if (older) key.set({ ...older, isSent: copy.isSent })
  }

  /** For pictures that are still on their way to an unchanged form. They alone are no draft. */
  function keepPlace(copy: Copy<T>) {
    key.remove()
    userKey<Copy<T>>(key.name).set(copy)
  }

  return {
    draftId,
    closed,
    hold,
    get: () => key.get(),
    keep,
    keepPlace,
    remove: () => key.remove(),
  }
}
