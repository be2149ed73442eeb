declare module '@/platform/appEvents' {
  interface AppEvents {
    /** A page or a form has met a record that is gone: lists that may still show it load again. */
    recordMissing: void
  }
}

/** The text to show for a failed call: the service's message, or else the fallback. */
export function failureMessage(error: unknown, fallback: string): string {
  const msg = field(error, 'msg')
  return typeof msg === 'string' && msg ? msg : fallback
}

/** The service's result code; undefined when the call got no reply. */
export function failureCode(error: unknown): number | undefined {
  const code = field(error, 'code')
  return typeof code === 'number' ? code : undefined
}

/** The record does not exist, or has been deleted. */
export const isNothingFound = (error: unknown) => failureCode(error) === 1002

const field = (error: unknown, name: string) => (error as Record<string, unknown> | null)?.[name]
