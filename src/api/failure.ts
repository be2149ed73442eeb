declare module '@/platform/appEvents' {
  interface AppEvents {
    /**
     * A record has turned out to be gone, or a reply got lost: the lists load again, because the
     * service may have something else than they show.
     */
    listsOutdated: void
  }
}

/** The service may have done what was asked. The teacher knows: a dialog has told her. */
export class LostReply extends Error {
  override name = 'LostReply'
  mayHaveWorked = true
}

/**
 * The text to show for a failed call: the service's message, or else the fallback. Empty, so that no
 * toast appears, when a dialog has told the failure already.
 */
export function failureMessage(error: unknown, fallback: string): string {
  if (error instanceof LostReply) return ''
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

/**
 * Awaits a call that changes a record, and tells those who show the record to load it again: also
 * when the reply gets lost, as the service may have changed it.
 */
export const telling = <T>(call: Promise<T>, changed: () => unknown): Promise<T> =>
  call.then(
    (reply) => {
      changed()
      return reply
    },
    (error) => {
      if (isReplyLost(error)) changed()
      throw error
    },
  )

/** The record does not exist, or has been deleted. */
export const isNothingFound = (error: unknown) => failureCode(error) === 1002

const field = (error: unknown, name: string) => (error as Record<string, unknown> | null)?.[name]
