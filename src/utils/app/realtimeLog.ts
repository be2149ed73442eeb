import { realtimeLogManager } from '@/platform/realtimeLog'

/**
 * The platform's remote log, for debugging one teacher's problem. Does nothing where there is none.
 */
export const realtimeLog = {
  info: (...values: unknown[]) => realtimeLogManager()?.info(...values),
  warn: (...values: unknown[]) => realtimeLogManager()?.warn(...values),
  error: (...values: unknown[]) => realtimeLogManager()?.error(...values),
}
