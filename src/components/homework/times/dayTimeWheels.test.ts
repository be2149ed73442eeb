/*
 * Checks the day, hour and minute wheels against a span from Friday 09:45 to Sunday 21:00. Its
 * first and last day are cut short and the middle one is whole, so each limit shows up by itself.
 */
import { expect, it } from 'vitest'
import { daysIn, dayText, fitWheels, hoursOn, minutesIn, wheelsAt } from './dayTimeWheels'

const at = (text: string) => new Date(text).getTime()
const span = { min: at('2025-03-07 09:45'), max: at('2025-03-09 21:00') }
const [first, middle, last] = daysIn(span)
/**
 * A list with one entry gives that entry twice.
 */
const ends = (list: number[]) => [list[0], list.at(-1)]

it('offers only what lies in the span', () => {
  expect([first, middle, last].map((day) => dayText(day, span.min))).toEqual([
    '今天 周五',
    '03/08 周六',
    '03/09 周日',
  ])
  expect([first, middle, last].map((day) => ends(hoursOn(day, span)))).toEqual([
    [9, 23],
    [0, 23],
    [0, 21],
  ])
  expect(ends(minutesIn(first, 9, span))).toEqual([45, 59])
  expect(ends(minutesIn(middle, 9, span))).toEqual([0, 59])
  expect(minutesIn(last, 21, span)).toEqual([0])
})

it('has one choice where the span is a single moment', () => {
  const moment = { min: span.min, max: span.min }
  expect([daysIn(moment), hoursOn(first, moment), minutesIn(first, 9, moment)]).toEqual([
    [first],
    [9],
    [45],
  ])
})

// Wheels are fitted from day to minute. 08:50 on the first day becomes 09:50: hour 8 isn't
// offered, but minute 50 lies within 45 to 59 and stays.
it.each([
  ['stay where they can', '2025-03-08 20:30', '2025-03-08 20:30'],
  ['begin at the first minute of the last hour', '2025-03-09 21:30', '2025-03-09 21:00'],
  ['begin at the first hour of the first day', '2025-03-07 08:50', '2025-03-07 09:50'],
  ['begin today for a day out of reach', '2026-05-01 22:10', '2025-03-07 22:10'],
])('wheels %s', (_, turned, fitted) => {
  expect(fitWheels(wheelsAt(at(turned)), span)).toEqual(wheelsAt(at(fitted)))
})
