/** A field of a request as text; anything but a text or a number counts as missing. */
export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** A field of a request as an object. Its own fields are still unchecked. */
export const fieldsOf = (value: unknown) => (value ?? {}) as Record<string, unknown>
