/*
 * Checks that clampPoints cuts numbers to the range from -100 to 100 and turns unusable input into
 * 0.
 */
import { expect, it } from 'vitest'
import { clampPoints } from './points'

it.each([
  [250, 100],
  ['-150', -100],
  ['2.5', 2.5],
  ['', 0],
  ['-', 0],
  [undefined, 0],
  [NaN, 0],
])('takes %j for %j points', (typed, points) => {
  expect(clampPoints(typed)).toBe(points)
})
