/** SLOWDOWN=4 runs the journeys on a phone that is four times slower than this machine. */
export const slowdown = Number(process.env.SLOWDOWN) || 1

/** Milliseconds after which a poll or a locator gives up. */
export const waitTimeout = 15_000 * slowdown
