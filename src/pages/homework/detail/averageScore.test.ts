/*
 * Checks both functions together, on classes that mix graded and waiting pupils.
 */
import { expect, it } from 'vitest'
import { averageScore, isHalfGraded } from './averageScore'

/**
 * Alternates the two graded statuses, so both have to count.
 */
const graded = (...scores: number[]) =>
  scores.map((userScore, index) => ({
    status: index % 2 ? ('Checked' as const) : ('Corrected' as const),
    userScore,
  }))
const waiting = (count: number) =>
  Array.from({ length: count }, () => ({ status: 'Uploaded' }) as const)

// Two of five are fewer than the three needed, yet the average is still given: 55 / 2 becomes 27.
it.each([
  { pupils: [], isHalf: false, average: 0 },
  { pupils: waiting(2), isHalf: false, average: 0 },
  { pupils: [...graded(27, 28), ...waiting(3)], isHalf: false, average: 27 },
  { pupils: [...graded(27, 28, 30), ...waiting(2)], isHalf: true, average: 28 },
  { pupils: [...graded(20, 21), ...waiting(2)], isHalf: true, average: 20 },
])('%o', ({ pupils, isHalf, average }) => {
  expect([isHalfGraded(pupils), averageScore(pupils)]).toEqual([isHalf, average])
})
