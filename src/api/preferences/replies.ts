/**
 * Whether a reply is a record with any fields. A teacher who has never changed her preferences may
 * get an empty reply.
 */
export const isRecord = <T extends object>(reply: T | null | undefined): reply is T =>
  typeof reply === 'object' &&
  reply !== null &&
  !Array.isArray(reply) &&
  Object.keys(reply).length > 0

/** The reply over the defaults, which also replace what comes as null. Unknown fields stay. */
export function withDefaults<T extends object>(defaults: T, reply: object): T {
  const sent = Object.entries(reply).filter(([key, value]) => value != null || !(key in defaults))
  return { ...defaults, ...Object.fromEntries(sent) }
}
