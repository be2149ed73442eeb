import dayjs from 'dayjs'
import { parseTime } from '@/utils/text/time'

/** In the place of a publish time. */
export const atOnce = '立即发布'

/** How a weekday is called. */
export type WeekdayName = '周' | '星期'

export const weekdayOf = (time: number, name: WeekdayName = '周') =>
  name + '日一二三四五六'[dayjs(time).day()]

/** 2025-03-07 22:00:00, as the service takes it. */
export const formatServiceTime = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

const weekday = '星期[一二三四五六日天]'
const clock = '(?<hour>\\d{1,2})[:时](?<minute>\\d{1,2})分?'
const monthOf = '(?<month>\\d{1,2})'
const dayOf = '(?<day>\\d{1,2})'
const yearOf = '(?<year>\\d{4})'

const forms = [
  `今天\\s*${weekday}\\s+${clock}`,
  `${monthOf}/${dayOf}\\s*${weekday}\\s+${clock}`,
  `${monthOf}月${dayOf}日\\s+${clock}`,
  `${yearOf}年${monthOf}月${dayOf}日(\\s+${clock})?`,
  `${yearOf}-${monthOf}-${dayOf}(\\(.*?\\))?\\s+${clock}(:(?<second>\\d{1,2}))?`,
].map((form) => new RegExp(`^${form}$`))

/** Reads a time that the service has sent or a form shows. Without a time in it, `now`. */
export function parseDisplayTime(text: string, now: number): number {
  if (text === atOnce) return now
  const found = forms.map((form) => form.exec(text)?.groups).find(Boolean)
  if (!found) {
    const time = parseTime(text)
    return time.isValid() ? time.valueOf() : now
  }
  const today = new Date(now)
  const part = (name: string, absent: number) => Number(found[name] ?? absent)
  const timeIn = (year: number) =>
    new Date(
      year,
      part('month', today.getMonth() + 1) - 1,
      part('day', today.getDate()),
      part('hour', 0),
      part('minute', 0),
      part('second', 0),
    ).getTime()
  const time = timeIn(part('year', today.getFullYear()))
  // A past date without a year is next year's.
  const isNextYear = found.month && !found.year && time < currentMinute(now)
  return isNextYear ? timeIn(today.getFullYear() + 1) : time
}

export const currentMinute = (now: number) => dayjs(now).startOf('minute').valueOf()

/** 2025-03-08(周六) 22:00:00 */
export function shownTime(text: string, name?: WeekdayName): string {
  const time = parseTime(text)
  if (!time.isValid()) return text
  return time.format(`YYYY-MM-DD([${weekdayOf(time.valueOf(), name)}]) HH:mm:ss`)
}

/** 03/08周六 21时00分 */
export const shownMoment = (time: number, name?: WeekdayName) =>
  dayjs(time).format(`MM/DD[${weekdayOf(time, name)}] HH[时]mm[分]`)

/** 今天星期四 22时00分, 03/06星期五 21时00分; in full where that would be read as another time. */
export function shownDayTime(text: string, now: number): string {
  const time = parseDisplayTime(text, now)
  const day = shownMoment(time, '星期')
  const short = dayjs(time).isSame(now, 'day') ? day.replace(/^\S{5}/, '今天') : day
  return parseDisplayTime(short, now) === time ? short : text
}
