/** A moment as the service or a page gives it: a text such as "2025-03-01 18:00:00" is local time. */
export type DateValue = Date | number | string

/** Milliseconds since the epoch; NaN when a text cannot be read. */
export function timeOf(value: DateValue): number {
  if (typeof value !== 'string') return Number(value)
  const text = value.trim()
  // With hyphens some browsers refuse such a text, others take a date for one in UTC.
  return new Date(text.includes('T') ? text : text.replaceAll('-', '/')).getTime()
}

/** "yyyy-mm-dd hh:MM:ss": mm is the month, MM the minutes, on a 24-hour clock. */
export function formatDate(value: DateValue | null | undefined, pattern: string): string {
  const date = new Date(timeOf(value ?? NaN))
  if (Number.isNaN(date.getTime())) return ''
  const parts: Record<string, number> = {
    yyyy: date.getFullYear(),
    mm: date.getMonth() + 1,
    dd: date.getDate(),
    hh: date.getHours(),
    MM: date.getMinutes(),
    ss: date.getSeconds(),
  }
  return pattern.replace(/yyyy|mm|dd|hh|MM|ss/g, (name) =>
    String(parts[name]).padStart(name.length, '0'),
  )
}
