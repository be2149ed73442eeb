import { expect, it } from 'vitest'
import { addLevel, areInOrder, defaultStandard, setFullScore } from './levels'

const scoresOf = ({ levels }: ReturnType<typeof defaultStandard>) =>
  levels.map(({ minScore }) => minScore)

it('scales the usual levels with the full score, also while it is typed, but none of her own', () => {
  const standard = defaultStandard()
  for (const typed of [0, 1, 15, 150]) setFullScore(standard, typed)
  expect(scoresOf(standard)).toEqual([135, 120, 105, 90, 0])
  setFullScore(standard, 0)
  expect(scoresOf(standard)).toEqual([90, 80, 70, 60, 0])
  setFullScore(standard, 150)
  standard.levels[0].minScore = 140
  setFullScore(standard, 120)
  expect(scoresOf(standard)).toEqual([140, 120, 105, 90, 0])
})

it('takes no level that no score can have', () => {
  const standard = defaultStandard()
  expect(areInOrder(standard)).toBe(true)
  // 95 ≤ B < 90
  standard.levels[1].minScore = 95
  expect(areInOrder(standard)).toBe(false)
  setFullScore(standard, 80)
  standard.levels = [{ label: 'A', minScore: 80 }]
  expect(areInOrder(standard)).toBe(false)
  standard.levels = []
  addLevel(standard)
  expect(areInOrder(standard)).toBe(true)
})
