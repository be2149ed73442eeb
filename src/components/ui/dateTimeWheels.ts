import dayjs from 'dayjs'

/** The earliest and the latest moment that can be chosen, in milliseconds. */
export interface TimeSpan {
  min: number
  max: number
}

const units = ['年', '月', '日', '时', '分']

/** Year, month, day, hour and minute. */
export function partsOf(time: number): number[] {
  const date = dayjs(time)
  return [date.year(), date.month() + 1, date.date(), date.hour(), date.minute()]
}

/** The options of each wheel, which depend on the values of the wheels before it. */
export function dateTimeWheels(parts: number[], { min, max }: TimeSpan) {
  const first = partsOf(min)
  const last = partsOf(max)
  const lowest = [first[0], 1, 1, 0, 0]
  const highest = [last[0], 12, daysIn(parts[0], parts[1]), 23, 59]
  let [atFirst, atLast] = [true, true]
  return units.map((unit, wheel) => {
    const from = atFirst ? first[wheel] : lowest[wheel]
    const to = atLast ? last[wheel] : highest[wheel]
    atFirst &&= parts[wheel] === from
    atLast &&= parts[wheel] === to
    return Array.from({ length: to - from + 1 }, (_, index) => {
      const value = from + index
      return { value, text: String(value).padStart(2, '0') + unit }
    })
  })
}

/** The moment that the wheels show, or their hour on the nearest day that can be chosen. */
export function nearestTime(parts: number[], { min, max }: TimeSpan): number {
  const [year, month, day, hour, minute] = parts
  const within = (time: number) => Math.min(Math.max(time, min), max)
  const shown = new Date(year, month - 1, Math.min(day, daysIn(year, month)))
  const nearest = dayjs(within(shown.getTime())).startOf('day')
  return within(nearest.hour(hour).minute(minute).valueOf())
}

const daysIn = (year: number, month: number) => dayjs(new Date(year, month - 1)).daysInMonth()
