/*
 * Checks that mm and MM stay apart, numbers are padded, text is read as local time, and missing or
 * unreadable values give an empty text.
 */
import { expect, it } from 'vitest'
import { formatDate } from './date'

it.each([
  ['2025-03-01 18:05:09', 'mm-dd hh:MM', '03-01 18:05'],
  [new Date(2025, 10, 2, 0, 7), 'yyyy-mm-dd hh:MM:ss', '2025-11-02 00:07:00'],
  [new Date(2025, 0, 1).getTime(), 'yyyy年mm月dd日', '2025年01月01日'],
  ['2025-03-01', 'mm-dd hh:MM', '03-01 00:00'],
  ['soon', 'mm-dd', ''],
  [null, 'mm-dd', ''],
])('%s as "%s" is "%s"', (value, pattern, text) => expect(formatDate(value, pattern)).toBe(text))
