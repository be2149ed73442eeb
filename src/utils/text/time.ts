import dayjs, { type Dayjs } from 'dayjs'

/** A time as the service sends it: local text ("2025-03-01 18:00:00"), ISO text or milliseconds. */
export type TimeValue = string | number | Date | null | undefined

/**
 * Invalid for a missing time. Plain `dayjs()` would take `undefined` for now, and milliseconds sent
 * as text for a year, a month and a day.
 */
export function parseTime(value: TimeValue): Dayjs {
  if (typeof value !== 'string') return dayjs(value ?? null)
  const text = value.trim()
  return dayjs(/^\d{11,}$/.test(text) ? Number(text) : text)
}

/** Takes a dayjs template. Empty for a missing or unreadable time, never "Invalid Date". */
export function formatTime(value: TimeValue, template: string): string {
  const time = parseTime(value)
  return time.isValid() ? time.format(template) : ''
}

/** Without a deadline, or with one that cannot be read, nothing is late. */
export const deadlineState = (deadline?: TimeValue) =>
  parseTime(deadline).isBefore(Date.now()) ? 'late' : 'ear'
