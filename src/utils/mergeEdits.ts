const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * What the teacher has changed in a form, put into the record as it is now: a colleague may have
 * changed the rest since the form was opened.
 */
export function mergeEdits<T>(opened: T, edited: T, current: T): T {
  if (isRecord(opened) && isRecord(edited) && isRecord(current)) {
    const keys = Object.keys({ ...current, ...edited })
    return Object.fromEntries(
      keys.map((key) => [key, mergeEdits(opened[key], edited[key], current[key])]),
    ) as T
  }
  return JSON.stringify(edited) === JSON.stringify(opened) ? current : edited
}
