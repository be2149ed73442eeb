import { expect, it, vi } from 'vitest'

const fresh = async () => {
  vi.resetModules()
  return (await import('./storage')).storage
}

it('keeps types, copies values and lists only its own keys', async () => {
  const storage = await fresh()
  localStorage.setItem('somebody else', '1')
  for (const value of ['12', 12, false, null, '', [1, { a: 'b' }]]) {
    expect(storage.set('value', value)).toBe(true)
    expect(storage.get('value')).toEqual(value)
  }
  const list = [1]
  storage.set('list', list)
  list.push(2)
  storage.get<number[]>('list')!.push(3)
  expect(storage.get('list')).toEqual([1])
  expect(storage.keys().sort()).toEqual(['list', 'value'])

  storage.remove('list')
  storage.set('value', undefined)
  expect(storage.get('list')).toBeUndefined()
  expect(storage.keys()).toEqual([])
})

it('reports a full storage and leaves the old value', async () => {
  const kept = new Map<string, string>()
  vi.spyOn(window, 'localStorage', 'get').mockReturnValue({
    getItem: (key: string) => kept.get(key) ?? null,
    removeItem: (key: string) => kept.delete(key),
    setItem(key: string, text: string) {
      if (kept.size) throw new DOMException('full', 'QuotaExceededError')
      kept.set(key, text)
    },
  } as unknown as Storage)
  const storage = await fresh()
  expect(storage.set('draft', 'old')).toBe(true)
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(storage.set('draft', 'new')).toBe(false)
  expect(storage.get('draft')).toBe('old')
  expect(log).toHaveBeenCalledOnce()
})

it('works in memory where the browser allows no storage', async () => {
  vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
    throw new DOMException('denied', 'SecurityError')
  })
  const storage = await fresh()
  expect(storage.set('token', { a: 1 })).toBe(true)
  expect(storage.get('token')).toEqual({ a: 1 })
  expect(storage.keys()).toEqual(['token'])
  vi.resetModules()
})
