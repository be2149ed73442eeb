/*
 * Checks the range around the values, the thinning of the grid lines and the rounded end of the
 * score axis, each with a table of cases.
 */
import { expect, it } from 'vitest'
import { withDefaultConfig } from './chartConfig'
import { gridLines, scoreAxis, valueRange } from './valueAxis'

// For 60 and 90 the room is 0.2 * 30 = 6, which gives 54 to 96; equal values take 0.4 of their
// size instead.
it.each([
  [[50, 50], {}, 30, 70],
  [[0, 0], {}, 0, 100],
  [[], {}, 0, 100],
  [[60, 90], {}, 54, 96],
  [[1, 10], {}, -1, 12],
  [[1, 10], { allowNegative: false }, 0, 12],
  [[60, 90], { min: 0 }, 0, 96],
  [[60, 90], { autoRange: false, min: 0, max: 100 }, 0, 100],
])('shows the values %j with %j from %i to %i', (values, yAxisConfig, min, max) => {
  const config = withDefaultConfig({ yAxisConfig }).yAxisConfig
  expect(valueRange(values, config)).toEqual({ min, max })
})

// With 50 steps the distance is 112 / 50 = 2.24, so each 7th line has a label. That makes 8, and
// the unlabelled bottom line is kept as the ninth.
it.each([
  // Scores, and the ranks of a small and of a large class.
  [100, 4, 5, '100 75 50 25 0'],
  [12, 12, 13, '12 10 8 6 4 2 0'],
  [48, 48, 9, '48 42 36 30 24 18 12 6 0'],
  [50, 50, 9, '50 43 36 29 22 15 8 1'],
])('divides 0 to %i into %i steps', (max, steps, count, labels) => {
  const lines = gridLines({ min: 0, max }, steps, { left: 34, top: 20, width: 300, height: 112 })
  expect(lines).toHaveLength(count)
  expect(lines.flatMap(({ label }) => label || []).join(' ')).toBe(labels)
  expect([lines[0].y, lines.at(-1)!.y]).toEqual([20, 132])
})

it.each([
  [[], 100],
  [[60, 100], 100],
  [[60, 100.5], 120],
  [[120, 80], 120],
  [[141], 160],
])('ends the axis of the scores %j at %i', (scores, max) => {
  expect(scoreAxis(scores).max).toBe(max)
})
