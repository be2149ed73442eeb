import type { ServiceTime } from '@/api/scores/sheets'
import { formatTime } from '@/utils/text/time'

/** 2026-03-05 08:00; a text that is no time is shown as it came. */
export const timeText = (time?: ServiceTime) =>
  time ? formatTime(time, 'YYYY-MM-DD HH:mm') || String(time) : '--'
