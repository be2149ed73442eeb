/*
 * Checks how raw figures from the service become rate cards, segment bars and a ranking. Each test
 * passes a partial analysis to one function, so the handling of missing parts is covered along the
 * way.
 */
import { expect, it } from 'vitest'
import { rankRows, rateCards, segmentBars } from './subjectAnalysis'

it.each([
  [0.855, 85.5, 24],
  ['85.5', 85.5, 24],
  [1, 100, 28],
  [90, 90, 25],
  [25, 25, 7],
  [0.33333, 33.3, 9],
  [null, 0, 0],
  ['多', 0, 0],
])('shows the rate %j as %d %% of 28 pupils', (excellentRate, percentage, pupils) => {
  // Two of the 30 pupils are absent, so the rates apply to 28: 85.5 % of them is 23.94, shown as
  // 24.
  const rankList = Array.from({ length: 30 }, (_, index) => ({ absent: index < 2 }))
  const [card] = rateCards({ rateStat: { excellentRate }, rankList })
  expect(card).toMatchObject({ percentage, pupils })
})

it('names the points of each rate', () => {
  const band = { min: 60, max: 69 }
  const analysisRule = { excellent: { min: 90, max: 100 }, pass: band, low: { min: 0, max: 59 } }
  // The rule has no entry for the second rate, hence its dashes.
  expect(rateCards({ analysisRule }).map(({ threshold }) => threshold)).toEqual([
    '>=90分',
    '--',
    '60-69分',
    '<=59分',
  ])
})

it('fills the bar of the largest segment', () => {
  const shares = (...counts: number[]) =>
    segmentBars({ scoreSegments: counts.map((count) => ({ count })) }).map(({ share }) => share)
  // With only empty segments the shares must be 0, not the NaN of 0 / 0.
  expect(shares(2, 10, 5)).toEqual([0.2, 1, 0.5])
  expect(shares(0, 0)).toEqual([0, 0])
})

it('ranks pupils: equal ones alike and in their order, absent ones not at all', () => {
  const rankList = [
    { studentName: '丁', rank: null, score: null, absent: true },
    { studentName: '丙', rank: 3, score: '80.5' },
    { studentName: '甲', rank: 1, score: 90 },
    { studentName: '乙', rank: 1, score: 90 },
    { studentName: '戊', score: 70 },
  ]
  // The pupil without a rank stands fifth on the list and so gets 5.
  expect(rankRows({ rankList }).map(({ name, score, rank }) => [rank, name, score])).toEqual([
    [1, '甲', 90],
    [1, '乙', 90],
    [3, '丙', 80.5],
    [5, '戊', 70],
    [undefined, '丁', 0],
  ])
  expect(rankRows({})).toEqual([])
})
