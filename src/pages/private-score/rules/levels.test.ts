/*
 * Checks the minimum scores of the levels while the full score changes, and the level that is
 * added at the end. Both functions change the standard in place, so each step starts from what the
 * one before has left.
 */
import { expect, it } from 'vitest'
import { addLevel, defaultStandard, setFullScore } from './levels'

const scoresOf = ({ levels }: ReturnType<typeof defaultStandard>) =>
  levels.map(({ minScore }) => minScore)

it('scales the usual levels with the full score, also while it is typed, but none of her own', () => {
  const standard = defaultStandard()
  // Typing passes through 0, which counts as 100 for the levels; at 1 they are 0.9, 0.8, 0.7, 0.6
  // and 0.
  for (const typed of [0, 1, 15, 150]) setFullScore(standard, typed)
  expect(scoresOf(standard)).toEqual([135, 120, 105, 90, 0])
  setFullScore(standard, 0)
  expect(scoresOf(standard)).toEqual([90, 80, 70, 60, 0])
  setFullScore(standard, 150)
  // One changed minimum makes the whole list her own, so none of the five follows to 120.
  standard.levels[0].minScore = 140
  setFullScore(standard, 120)
  expect(scoresOf(standard)).toEqual([140, 120, 105, 90, 0])
})

it('adds a level below the last one, with the next letter', () => {
  const standard = defaultStandard()
  // Four levels are left, so the fifth letter comes again, and 0 - 10 is raised to 0.
  standard.levels.splice(1, 1)
  addLevel(standard)
  expect(standard.levels.at(-1)).toEqual({ label: 'E', minScore: 0 })
  standard.levels = []
  addLevel(standard)
  standard.levels[0].minScore = 95
  addLevel(standard)
  expect(standard.levels).toEqual([
    { label: 'A', minScore: 95 },
    { label: 'B', minScore: 85 },
  ])
})
