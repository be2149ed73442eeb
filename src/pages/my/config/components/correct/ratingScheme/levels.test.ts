/*
 * Checks the arithmetic of rating levels on plain arrays, without the form: edits must leave
 * neighbours touching, and the checks must refuse what would break that. The editing functions
 * change the array in place, so each case builds a fresh one.
 */
import { expect, it } from 'vitest'
import {
  addLevel,
  isReasonable,
  maxProblem,
  minProblem,
  moveBoundary,
  pointsAt,
  removeLevel,
} from './levels'

type Band = [min: number, max: number]
const levelsOf = (...bands: Band[]) =>
  bands.map(([min, max], index) => ({ name: `${index}`, min, max }))

it('keeps the levels in touch when one is moved, removed or added', () => {
  const moved = levelsOf([60, 100], [30, 60], [0, 30])
  // Changes two levels: the minimum of index 1 and the maximum of index 2 both go from 30 to 20.
  moveBoundary(moved, 1, 20)
  expect(moved).toEqual(levelsOf([60, 100], [20, 60], [0, 20]))

  const removed = levelsOf([60, 100], [30, 60], [0, 30])
  removeLevel(removed, 1)
  expect(removed.map(({ min, max }) => [min, max])).toEqual([
    [30, 100],
    [0, 30],
  ])

  const added = levelsOf([60, 100], [0, 60])
  // The new level takes its range from both neighbours: the upper one shrinks to 70–100 and the
  // lowest to 0–40.
  addLevel(added, { name: '新', min: 40, max: 70 })
  expect(added.map(({ name, min, max }) => [name, min, max])).toEqual([
    ['0', 70, 100],
    ['新', 40, 70],
    ['1', 0, 40],
  ])
})

it.each<[string, Band[], boolean]>([
  [
    'levels that touch',
    [
      [60, 100],
      [30, 60],
      [0, 30],
    ],
    true,
  ],
  [
    'a gap',
    [
      [60, 100],
      [0, 50],
    ],
    false,
  ],
  [
    'an empty range',
    [
      [60, 100],
      [0, 60],
      [0, 0],
    ],
    false,
  ],
  ['a single level', [[0, 100]], false],
  ['no levels', [], false],
])('judges %s', (_, bands, isFine) => {
  expect(isReasonable(levelsOf(...bands))).toBe(isFine)
})

// An upper bound of 100 is refused because the second-lowest level would be left empty. NaN fails
// every comparison, so it never passes.
it.each<[min: number, max: number, lower: boolean, upper: boolean]>([
  [40, 70, true, true],
  [40, 0, true, false],
  [0, 70, false, true],
  [70, 40, false, false],
  [40, 100, true, false],
  [NaN, 70, false, false],
  [40, NaN, false, false],
])('judges the bounds %d and %d of a new level', (min, max, lower, upper) => {
  const levels = levelsOf([60, 100], [0, 60])
  expect([!minProblem({ min, max }), !maxProblem({ min, max }, levels)]).toEqual([lower, upper])
})

it('rounds points down, without errors of binary fractions', () => {
  // 85 % of 30 is 25.5 and counts as 25.
  expect([pointsAt(57, 100), pointsAt(90, 30), pointsAt(85, 30), pointsAt(50, 0)]).toEqual([
    57, 27, 25, 0,
  ])
})
