/** A field of a request as text; anything but a text or a number counts as missing. */
export function text(value: unknown): string {
  return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
}
