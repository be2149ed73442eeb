/**
 * For the calls that want a number; 0 for none. An id that is too long for a number is sent as text,
 * or it would change.
 */
export function numberedId(id?: string | number | null): string | number {
  const number = Number(id)
  if (Number.isNaN(number)) return 0
  return Number.isSafeInteger(number) ? number : String(id)
}
