import { toRaw } from 'vue'

export type EntryKey = string | number

const ownKeys = new WeakMap<object, EntryKey>()
let lastKey = 0

/** Gives the entry this key in place of its id, or a new one. */
export function withKey<T extends object>(entry: T, key: EntryKey = `slot${(lastKey += 1)}`): T {
  ownKeys.set(toRaw(entry), key)
  return entry
}

/** What tells an entry's cell from the others: its id, or else a key of its own. */
export function keyOf(entry: object, idField = 'id'): EntryKey {
  const known = ownKeys.get(toRaw(entry)) ?? (entry as Record<string, EntryKey>)[idField]
  return known ?? ownKeys.get(toRaw(withKey(entry)))!
}
