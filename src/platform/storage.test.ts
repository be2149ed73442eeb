/*
 * Tests the storage module across restarts of the app, with a full storage and with none. The
 * module remembers its declared device keys and the storage it has opened, so each test imports a
 * fresh copy through `restart`. What is in localStorage outlives that import, as it outlives a
 * real restart.
 */
import { afterAll, expect, it, vi } from 'vitest'
import { storedValues } from '@/testSupport'

/** The module as after a restart of the app: no key has been declared yet. */
function restart() {
  vi.resetModules()
  return import('./storage')
}
afterAll(() => void vi.resetModules())

it('keeps types and copies values', async () => {
  const { userKey } = await restart()
  const key = userKey<unknown>('value')
  // '12' and 12 must stay apart, and null must come back as a value, not as a missing one.
  for (const value of ['12', 12, false, null, '', [1, { a: 'b' }]]) {
    expect(key.set(value)).toBe(true)
    expect(key.get()).toEqual(value)
  }
  const listKey = userKey<number[]>('list')
  const list = [1]
  listKey.set(list)
  // Neither push may reach the storage: one changes the list that was passed in, the other a list
  // that was read.
  list.push(2)
  listKey.get()!.push(3)
  expect(localStorage.getItem('app:list')).toBe('[1]')

  listKey.remove()
  // Undefined has no JSON text, so setting it removes the entry.
  key.set(undefined)
  expect([listKey.get(), localStorage.length]).toEqual([undefined, 0])
})

it("clears the user's values and leaves the device's, also when their code is not loaded", async () => {
  const before = await restart()
  before.userKey<string>('draft_7').set('essay')
  before.deviceKey<boolean>('tipSeen').set(true)
  // Stored for the device first and for the user after a restart: the second `set` deletes the
  // device's mark, so clearing removes the value.
  before.deviceKey<string>('changedOwner').set('')
  localStorage.setItem('somebody else', '1')
  ;(await restart()).userKey<string>('changedOwner').set('essay')

  // No key is declared in this run, so 'tipSeen' can survive only through its stored mark.
  const { clearUserStorage } = await restart()
  clearUserStorage()
  expect(storedValues.names()).toEqual(['tipSeen'])
  expect(localStorage.getItem('somebody else')).toBe('1')
})

it('clears what an earlier version has left, except under a declared device key', async () => {
  storedValues.set('draft', 'essay')
  storedValues.set('installationId', 'a1')
  const { clearUserStorage, deviceKey } = await restart()
  // Declaring the key is enough to protect the value; nothing is written through it.
  deviceKey<string>('installationId')
  clearUserStorage()
  expect(storedValues.names()).toEqual(['installationId'])
})

it('reports a full storage and leaves the old value', async () => {
  const entries = new Map<string, string>()
  vi.spyOn(window, 'localStorage', 'get').mockReturnValue({
    getItem: (entry: string) => entries.get(entry) ?? null,
    removeItem: (entry: string) => entries.delete(entry),
    setItem(entry: string, text: string) {
      // Room for one entry: the trial write on opening is removed again, 'old' fits, and 'new'
      // throws before it replaces anything.
      if (entries.size) throw new DOMException('full', 'QuotaExceededError')
      entries.set(entry, text)
    },
  } as unknown as Storage)
  const key = (await restart()).userKey<string>('draft')
  expect(key.set('old')).toBe(true)
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(key.set('new')).toBe(false)
  expect(key.get()).toBe('old')
  expect(log).toHaveBeenCalledOnce()
})

it('works in memory where the browser allows no storage', async () => {
  // Reading the property itself throws, so the module falls back to a Map.
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  const { userKey, clearUserStorage } = await restart()
  const key = userKey<string>('token')
  expect([key.set('a'), key.get()]).toEqual([true, 'a'])
  clearUserStorage()
  expect(key.get()).toBeUndefined()
})
