/**
 * Small values that survive a restart: the session, settings, drafts. A value is stored as JSON, so
 * what goes in or comes out is a copy. It is reached through a key, declared once with its type:
 *
 *   const lastTripKey = userKey<Trip>('lastTrip')
 *   const lastTripKeyOf = (id: string) => userKey<Trip>(`lastTrip_${id}`)
 *
 * Unsent work has a `draftKey`, which also tells the user when it cannot be stored.
 */
export interface StorageKey<T> {
  readonly name: string
  /** Undefined when there is no value or it cannot be read. */
  get: () => T | undefined
  /** False when the value could not be saved; the old one is then still there. */
  set: (value: T) => boolean
  remove: () => void
  /** Runs when another window or document of the browser has changed the value, or may have. */
  onChangeElsewhere: (handler: () => void) => void
}

const valuePrefix = 'app:'
/** An empty entry with this prefix marks the value of the same name as the device's. */
const deviceMarkPrefix = 'device:'
const declaredDeviceKeys = new Set<string>()

/** A key that belongs to whoever is signed in: `clearUserStorage` removes its value. */
export function userKey<T = never>(name: string): StorageKey<T> {
  return createKey(name, 'user')
}

/** A key that belongs to the device: its value stays, whoever signs in next. */
export function deviceKey<T = never>(name: string): StorageKey<T> {
  declaredDeviceKeys.add(name)
  return createKey(name, 'device')
}

/** The names of the stored values that begin with `start`. */
export function storedNames(start: string): string[] {
  const entries = [...backend().keys()].filter((entry) => entry.startsWith(valuePrefix + start))
  return entries.map((entry) => entry.slice(valuePrefix.length))
}

/** False where the browser allows no storage: the values are then lost when the app closes. */
export const isStorageLasting = () => !(backend() instanceof Map)

/**
 * Removes every value that is not known to be the device's. The user's keys cannot be listed: the
 * code that declares one may not be loaded, or be that of an earlier version of the app.
 */
export function clearUserStorage(): void {
  for (const name of storedNames('')) {
    const isMarked = backend().get(deviceMarkPrefix + name) != null
    if (!isMarked && !declaredDeviceKeys.has(name)) backend().delete(valuePrefix + name)
  }
}

function createKey<T>(name: string, owner: 'user' | 'device'): StorageKey<T> {
  const entry = valuePrefix + name
  const mark = deviceMarkPrefix + name

  function get() {
    try {
      const text = backend().get(entry)
      return text == null ? undefined : (JSON.parse(text) as T)
    } catch {
      return undefined
    }
  }

  function set(value: T) {
    try {
      const text = JSON.stringify(value)
      if (text === undefined) {
        remove()
        return true
      }
      if (owner === 'device') backend().set(mark, '')
      else backend().delete(mark)
      backend().set(entry, text)
      return true
    } catch (error) {
      console.error(`storage: "${name}" was not saved:`, error)
      return false
    }
  }

  function remove() {
    backend().delete(entry)
    backend().delete(mark)
  }

  function onChangeElsewhere(handler: () => void) {
    window.addEventListener('storage', (event) => {
      if (event.key === entry) handler()
    })
    // The browser may keep a document that was left, and continue it on going back: meanwhile it
    // received no events.
    window.addEventListener('pageshow', (event) => {
      if (event.persisted) handler()
    })
  }

  return { name, get, set, remove, onChangeElsewhere }
}

interface Backend {
  get(entry: string): string | null | undefined
  set(entry: string, text: string): unknown
  delete(entry: string): unknown
  keys(): Iterable<string>
}

let opened: Backend | undefined
const backend = () => (opened ??= openLocalStorage() ?? new Map<string, string>())

/** Undefined where the browser allows no storage; the values then live in memory. */
function openLocalStorage(): Backend | undefined {
  let local: Storage | undefined
  try {
    local = window.localStorage
    local.setItem(valuePrefix, '')
    local.removeItem(valuePrefix)
  } catch {
    // A full storage is still used. Some private windows have one without any room.
    if (!local?.length) return undefined
  }
  return {
    get: (entry) => local.getItem(entry),
    set: (entry, text) => local.setItem(entry, text),
    delete: (entry) => local.removeItem(entry),
    keys: () => Object.keys(local),
  }
}
