/** A field of a request as text; anything but a text or a number counts as missing. */
export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}

export const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** A record of a request; its fields still need a look. */
export const fieldsOf = (value: unknown) => (value ?? {}) as Record<string, unknown>
