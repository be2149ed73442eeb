import { realtimeLogManager } from '@/platform/realtimeLog'

/** The platform's live log, for following one teacher's trouble. Silent where there is none. */
export const realtimeLog = {
  info: (...values: unknown[]) => realtimeLogManager()?.info(...values),
  warn: (...values: unknown[]) => realtimeLogManager()?.warn(...values),
  error: (...values: unknown[]) => realtimeLogManager()?.error(...values),
}
