declare module '@/platform/appEvents' {
  interface AppEvents {
    /**
     * A record has turned out to be gone, a reply got lost, or the app was away for long: the lists load
     * again, because the service may have something else than they show.
     */
    listsOutdated: void
  }
}

/** The service may have done what was asked. */
export class LostReply extends Error {
  override name = 'LostReply'
  mayHaveWorked = true

  /** `msg` is empty where a dialog has told the teacher. */
  constructor(readonly msg = '') {
    super('The reply got lost')
  }
}

/**
 * The text to show for a failed call: the service's message, or else the fallback. Empty, so that no
 * toast appears, when a dialog has told the failure already.
 */
export function failureMessage(error: unknown, fallback: string): string {
  if (error instanceof LostReply) return error.msg
  const msg = field(error, 'msg')
  return typeof msg === 'string' && msg ? msg : fallback
}

/** The service's result code; undefined when the call got no reply. */
export function failureCode(error: unknown): number | undefined {
  const code = field(error, 'code')
  return typeof code === 'number' ? code : undefined
}

/** Whether the service may have done what was asked, although no reply says so. */
export const isReplyLost = (error: unknown): boolean =>
  (field(error, 'mayHaveWorked') as boolean | undefined) ?? failureCode(error) === undefined

/** Of a call that only reads what the next one is to change. */
export function throwUnsent(error: unknown): never {
  throw Object.assign(Object(error), { mayHaveWorked: false })
}

/** The record does not exist, or has been deleted. */
export const isNothingFound = (error: unknown) => failureCode(error) === 1002

const field = (error: unknown, name: string) => (error as Record<string, unknown> | null)?.[name]
