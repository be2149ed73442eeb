export interface RealtimeLogManager {
  info(...values: unknown[]): void
  warn(...values: unknown[]): void
  error(...values: unknown[]): void
}

/** Some phone platforms keep a log that their makers can read at once; a browser has none. */
export const realtimeLogManager = (): RealtimeLogManager | undefined => undefined
