/*
 * Checks what happens to drafts when storage is full or denied: the user is warned once, and the
 * last stored draft survives. Each test replaces `localStorage` first and then loads fresh
 * modules.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest'

/** The modules as after a restart of the app. */
async function restart() {
  // Whether the warning was given is kept in a module, so without the reset the second test would
  // see none. Both imports follow the same reset, so `modals` is the list that the drafts code
  // fills.
  vi.resetModules()
  const [{ draftKey, warnOfLostDrafts }, { dialogs }] = await Promise.all([
    import('./drafts'),
    import('./dialogs'),
  ])
  return { key: draftKey<string>('draft'), warnOfLostDrafts, modals: dialogs.modals }
}
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))
afterAll(() => void vi.resetModules())

it('says once that a full storage keeps no drafts, and leaves the old one', async () => {
  let isFull = false
  const entries = new Map<string, string>()
  vi.spyOn(window, 'localStorage', 'get').mockReturnValue({
    getItem: (entry: string) => entries.get(entry) ?? null,
    removeItem: (entry: string) => entries.delete(entry),
    setItem(entry: string, text: string) {
      if (isFull) throw new DOMException('full', 'QuotaExceededError')
      entries.set(entry, text)
    },
  } as unknown as Storage)
  const { key, warnOfLostDrafts, modals } = await restart()
  key.set('好')
  expect(modals).toEqual([])
  isFull = true
  // Two failed writes and the direct call below ask for a warning three times, but one dialog
  // appears.
  for (const text of ['很', '很好']) expect(key.set(text)).toBe(false)
  warnOfLostDrafts()
  expect(modals.map(({ title }) => title)).toEqual(['未完成的内容无法保留'])
  modals[0].answer('confirmed')
  key.set('很好。')
  expect([modals.length, key.get()]).toEqual([0, '好'])
})

it('says it too where the browser allows no storage', async () => {
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  const { key, modals } = await restart()
  // The value can still be read back, so `set` reports true; the warning comes from
  // `isStorageLasting` instead.
  expect([key.set('好'), key.get(), modals.length]).toEqual([true, '好', 1])
})
