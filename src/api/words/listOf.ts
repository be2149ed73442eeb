/** A list may be missing from a reply: where there is nothing, the service sends none. */
export const listOf = <T>(reply: T[] | null | undefined): T[] => (Array.isArray(reply) ? reply : [])
