/*
 * Checks the way from percentages to points and back, and how moved rates keep their order. Each
 * band ends one point below the next higher one, and both directions round, so a percentage may
 * not survive the round trip.
 */
import { expect, it } from 'vitest'
import {
  defaultStandards,
  fourRateRule,
  isInOrder,
  moveRate,
  rateRanges,
  standardsOf,
} from './rateStandards'

const standards = (fullScore: number | undefined, excellent = 90, good = 70, pass = 60) => ({
  fullScore,
  excellent,
  good,
  pass,
})

it.each([
  [standards(150), [135, 150], [105, 134], [90, 104], [0, 89]],
  // 70 / 100 × 85 is 59.49…, although 70 × 85 / 100 is 59.5.
  [standards(85, 90, 80, 70), [77, 85], [68, 76], [59, 67], [0, 58]],
  [standards(undefined), [90, 100], [70, 89], [60, 69], [0, 59]],
  // Bands that would be empty have one point.
  [standards(10, 92, 91, 90), [9, 10], [9, 9], [9, 9], [0, 8]],
])('turns %j into points', (percentages, ...bands) => {
  const { excellent, good, pass, low } = fourRateRule(percentages)
  expect([excellent, good, pass, low].map(({ min, max }) => [min, max])).toEqual(bands)
})

it('shows the same points as it sends', () => {
  // An upper end that equals the full score is worded as included, 及以下; the others name the last
  // point of their band.
  expect(rateRanges(defaultStandards())).toEqual({
    excellent: ['90% (90分及以上)', '100% (100分及以下)'],
    good: ['70% (70分及以上)', '90% (89分以下)'],
    pass: ['60% (60分及以上)', '70% (69分以下)'],
    low: ['0% (0分及以上)', '<60% (59分以下)'],
  })
  expect(rateRanges(standards(85, 90, 80, 70)).pass[0]).toBe('70% (59分及以上)')
  // The display shows 0 points while the field is empty, whereas `fourRateRule` counts with 100.
  expect(rateRanges(standards(undefined)).good[0]).toBe('70% (0分及以上)')
})

// 59 of 85 points is 69.4 %, so 69 is read back even where 70 was set. The rule's own full score
// goes before the analysis's: 90 of 120 gives 75. Rates without a minimum get the usual
// percentages.
it.each([
  [{ fullScore: 85, analysisRule: { pass: { min: 59, max: 67 } } }, standards(85, 90, 70, 69)],
  [
    { fullScore: 100, analysisRule: { fullScore: 120, good: { min: 90 } } },
    standards(120, 90, 75, 60),
  ],
  [{ fullScore: '150' }, standards(150)],
  [{}, standards(100)],
])('reads the standards of %j', (analysis, expected) => {
  expect(standardsOf(analysis)).toEqual(expected)
})

// Excellent at 50 pulls both others down to 50, but good at 95 stops at 90.
it.each([
  ['excellent', 65, [65, 65, 60]],
  ['excellent', 50, [50, 50, 50]],
  ['good', 95, [90, 90, 60]],
  ['good', 55, [90, 55, 55]],
  ['pass', 80, [90, 70, 70]],
] as const)('moves %s to %i and keeps the order', (rate, value, expected) => {
  const moved = moveRate(defaultStandards(), rate, value)
  expect([moved.excellent, moved.good, moved.pass]).toEqual(expected)
  // Rates that have met are allowed by the move, yet are not in order: that takes three different
  // values.
  expect(isInOrder(moved)).toBe(new Set(expected).size === 3)
})
