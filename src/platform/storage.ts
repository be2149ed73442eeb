/**
 * Small values that outlive the app: the session, settings, drafts. Anything JSON can hold keeps
 * its type; what goes in or comes out is a copy.
 */
const prefix = 'app:'

let table: Storage | Map<string, string> | undefined

/** localStorage, or an in-memory map where the browser does not allow it. */
function storageTable() {
  if (table) return table
  try {
    const browser = window.localStorage
    try {
      browser.setItem(prefix, '')
      browser.removeItem(prefix)
      table = browser
    } catch {
      // Full, or (in some private windows) present but without any room.
      table = browser.length > 0 ? browser : new Map<string, string>()
    }
  } catch {
    table = new Map<string, string>()
  }
  return table
}

export const storage = {
  /** The value under the key; undefined when there is none or it cannot be read. */
  get<T = unknown>(key: string): T | undefined {
    try {
      const place = storageTable()
      const text = place instanceof Map ? place.get(prefix + key) : place.getItem(prefix + key)
      return text == null ? undefined : (JSON.parse(text) as T)
    } catch {
      return undefined
    }
  },

  /** False when the value could not be saved; the old value then stays. */
  set(key: string, value: unknown): boolean {
    try {
      const text = JSON.stringify(value)
      const place = storageTable()
      if (text === undefined) storage.remove(key)
      else if (place instanceof Map) place.set(prefix + key, text)
      else place.setItem(prefix + key, text)
      return true
    } catch (error) {
      console.error(`storage: "${key}" was not saved:`, error)
      return false
    }
  },

  remove(key: string): void {
    const place = storageTable()
    if (place instanceof Map) place.delete(prefix + key)
    else place.removeItem(prefix + key)
  },

  /** Another window of the browser has changed the value. */
  onChangeElsewhere(key: string, handler: () => void): void {
    window.addEventListener('storage', (event) => {
      if (event.key === prefix + key) handler()
    })
  },

  keys(): string[] {
    const place = storageTable()
    const all = place instanceof Map ? [...place.keys()] : Object.keys(place)
    return all.filter((key) => key.startsWith(prefix)).map((key) => key.slice(prefix.length))
  },
}
