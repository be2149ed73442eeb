/* The score service wraps some payloads once more, and refuses some requests with a success code. */

export type MayBeWrapped<T> = T | { data?: T | null } | null

export function unwrapped<T>(reply: MayBeWrapped<T>): T | null {
  const isWrapped = typeof reply === 'object' && reply !== null && 'data' in reply
  return isWrapped ? (reply.data ?? null) : (reply as T | null)
}

export interface Outcome {
  success?: boolean | null
  re?: boolean | null
  msg?: string | null
}

export type OutcomeReply = MayBeWrapped<boolean | Outcome>

/** Throws unless the service has done it; `failed` is for the teacher when the service says nothing. */
export function checkDone(reply: OutcomeReply, failed: string) {
  const outcome = unwrapped(reply)
  const { success, re, msg } = (outcome || {}) as Outcome
  if (outcome === false || success === false || re === false) throw { msg: msg || failed }
}
