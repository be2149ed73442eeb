/*
 * Checks the options on the wheels and the correction of impossible times against one span of
 * exactly a year.
 */
import { expect, it } from 'vitest'
import { dateTimeWheels, nearestTime, partsOf } from './dateTimeWheels'

/**
 * Months count from 0 here, so 11 is December, but from 1 in the tables below.
 */
const span = {
  min: new Date(2026, 11, 26, 14, 37).getTime(),
  max: new Date(2027, 11, 26, 14, 37).getTime(),
}

it.each([
  { at: [2026, 12, 26, 14, 37], offered: ['2026-2027', '12-12', '26-31', '14-23', '37-59'] },
  { at: [2026, 12, 27, 8, 0], offered: ['2026-2027', '12-12', '26-31', '0-23', '0-59'] },
  { at: [2027, 2, 1, 0, 0], offered: ['2026-2027', '1-12', '1-28', '0-23', '0-59'] },
  { at: [2027, 12, 26, 14, 0], offered: ['2026-2027', '1-12', '1-26', '0-14', '0-37'] },
])('the wheels at $at offer $offered', ({ at, offered }) => {
  const wheels = dateTimeWheels(at, span)
  expect(wheels.map((wheel) => `${wheel[0].value}-${wheel.at(-1)!.value}`)).toEqual(offered)
})

// 31 February first becomes the 28th. 31 December 2027 falls back to the 26th and keeps 8:00, but
// 18:00 would pass the end of the span and becomes 14:37.
it.each([
  { turned: [2027, 2, 31, 22, 0], to: [2027, 2, 28, 22, 0] },
  { turned: [2026, 12, 26, 8, 0], to: [2026, 12, 26, 14, 37] },
  { turned: [2027, 12, 31, 8, 0], to: [2027, 12, 26, 8, 0] },
  { turned: [2027, 12, 31, 18, 0], to: [2027, 12, 26, 14, 37] },
  { turned: [2026, 1, 4, 18, 0], to: [2026, 12, 26, 18, 0] },
])('$turned becomes $to', ({ turned, to }) => {
  expect(partsOf(nearestTime(turned, span))).toEqual(to)
})
