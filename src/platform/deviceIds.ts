import { deviceKey } from './storage'

export const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')

/** An id that is created at its first use and stays the same for as long as the app is installed. */
export function persistentId(name: string): () => string {
  const key = deviceKey<string>(name)
  return () => {
    const stored = key.get()
    if (stored) return stored
    const id = randomId()
    key.set(id)
    return id
  }
}

export const pushClientId = persistentId('pushClientId')
