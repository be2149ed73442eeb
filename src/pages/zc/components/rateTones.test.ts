/*
 * Pins the edges of the colour bands: a limit itself belongs to the better tone, so an error rate
 * of 20 is still green.
 */
import { expect, it } from 'vitest'
import { errorTone, passTone } from './rateTones'

it.each([
  [0, 'green'],
  [20, 'green'],
  [20.5, 'blue'],
  [40, 'blue'],
  [60, 'amber'],
  [60.1, 'red'],
])('shows an error rate of %d %% in %s', (rate, tone) => expect(errorTone(rate)).toBe(tone))

it.each([
  [90, 'green'],
  [89.9, 'blue'],
  [80, 'blue'],
  [70, 'amber'],
  [69, 'red'],
])('shows a pass rate of %d %% in %s', (rate, tone) => expect(passTone(rate)).toBe(tone))
