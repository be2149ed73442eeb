import { storage } from './storage'

export const randomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join('')

/** A random id that is created once and stored for as long as the app is installed. */
export function persistentId(key: string): string {
  const stored = storage.get<string>(key)
  if (stored) return stored
  const id = randomId()
  storage.set(key, id)
  return id
}
