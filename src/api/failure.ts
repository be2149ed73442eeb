/** What to tell the teacher when a call failed: the service's own words, else the page's. */
export function failureMessage(error: unknown, fallback: string): string {
  const msg = field(error, 'msg')
  return typeof msg === 'string' && msg ? msg : fallback
}

/** The service's result code; none when the call never got an answer. */
export function failureCode(error: unknown): number | undefined {
  const code = field(error, 'code')
  return typeof code === 'number' ? code : undefined
}

/** The service has nothing of that kind, or not any more. */
export const isNothingFound = (error: unknown) => failureCode(error) === 1002

/** For a failed deletion: what was already gone, by another window or phone, counts as deleted. */
export function acceptGone(error: unknown): true {
  if (!isNothingFound(error)) throw error
  return true
}

const field = (error: unknown, name: string) => (error as Record<string, unknown> | null)?.[name]
