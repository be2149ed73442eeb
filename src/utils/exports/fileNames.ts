import { formatTime, type TimeValue } from '@/utils/text/time'

/* Names of exported files: the parts that there are, joined by underscores. */

export const joined = (...parts: Array<string | null | undefined>) =>
  parts.filter(Boolean).join('_')

/** Whose work it is, and of which day. */
export const nameAndDay = (name: string | null | undefined, day: TimeValue) =>
  joined(name, formatTime(day, 'MMDD'))
