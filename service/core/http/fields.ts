import type { Fields } from './declaredCalls'

/** A field of a request as text; anything but a text or a number counts as missing. */
export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** A field of a request as an object with the keys of `T`. Its values are still unchecked. */
export const fieldsOf = <T = never>(value: unknown) => (value ?? {}) as Fields<T>
