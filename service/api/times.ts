/** Milliseconds since the epoch as the service writes them: 2026-03-05 08:00:00, local time. */
export function localTime(time: number): string {
  const ahead = new Date(time).getTimezoneOffset() * -60_000
  return new Date(time + ahead).toISOString().slice(0, 19).replace('T', ' ')
}
