/**
 * Whether a reply is a record with any fields. A teacher who has never changed her preferences may
 * get an empty reply.
 */
export const isRecord = <T extends object>(reply: T | null | undefined): reply is T =>
  typeof reply === 'object' &&
  reply !== null &&
  !Array.isArray(reply) &&
  Object.keys(reply).length > 0
