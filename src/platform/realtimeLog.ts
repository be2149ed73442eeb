export interface RealtimeLogManager {
  info(...values: unknown[]): void
  warn(...values: unknown[]): void
  error(...values: unknown[]): void
}

/** Some phone platforms offer a log that developers can read remotely; a browser has none. */
export const realtimeLogManager = (): RealtimeLogManager | undefined => undefined
