import type { ServiceTime } from '@/api/scores/sheets'
import { parseTime } from '@/utils/text/time'

const template = 'YYYY年MM月DD日'

/** 2026年03月05日; today for a missing or unreadable time. */
export function examDayOf(time?: ServiceTime): string {
  const day = parseTime(time)
  return (day.isValid() ? day : parseTime(Date.now())).format(template)
}

/** Midnight of the day in milliseconds; now for a text that names no day. */
export function timeOfExamDay(text: string): number {
  const day = /^(\d{4})年(\d{1,2})月(\d{1,2})日$/.exec(text.trim())
  if (day) return new Date(Number(day[1]), Number(day[2]) - 1, Number(day[3])).getTime()
  const time = parseTime(text)
  return time.isValid() ? time.valueOf() : Date.now()
}
