import { expect, it } from 'vitest'
import type { StudentTrend } from '@/api/scores/comparison'
import { comparisonChart, comparisonRows, findPupil, missingBySubject } from './comparison'

const sheetsFor = (values: unknown[]) => values.map((_, index) => ({ id: index }))

it.each<[string, StudentTrend, scores: string, ranks: string]>([
  [
    'by rank, as a higher score may be of an easier or longer paper',
    { scores: [83, 93.5, 93.5, 60], ranks: [17, 21, 21, '3'] },
    '83 -- | 93.5 4名 worse | 93.5 0名 | 60 18名 better',
    '17 -- | 21 4名 worse | 21 0名 | 3 18名 better',
  ],
  [
    'in points where there are no ranks',
    { scores: ['80', 85.5, 72.3], ranks: [0, 0] },
    '80 -- | 85.5 5.5分 better | 72.3 13.2分 worse',
    '-- -- | -- 5.5分 better | -- 13.2分 worse',
  ],
  [
    'not with an exam that the pupil has missed',
    { scores: [80, null, 90], ranks: [5, null, 3] },
    '80 -- | -- -- | 90 --',
    '5 -- | -- -- | 3 --',
  ],
])('compares each exam with the one before %s', (_, pupil, scores, ranks) => {
  const written = (figure: 'score' | 'rank') =>
    comparisonRows(pupil, sheetsFor(pupil.scores!), figure)
      .map(({ value, change, trend }) =>
        [value, change, ...(trend === 'same' ? [] : [trend])].join(' '),
      )
      .join(' | ')
  expect([written('score'), written('rank')]).toEqual([scores, ranks])
})

it('draws a pupil beside the average of those who were there', () => {
  const pupils = [{ scores: [80, null, 131] }, { scores: [85.5, 70] }, { scores: ['', 71.1, null] }]
  const { chartData, yAxisConfig } = comparisonChart(
    pupils[0],
    pupils,
    sheetsFor([1, 2, 3, 4]),
    'score',
  )
  expect(chartData.datasets.map(({ data }) => data)).toEqual([
    [80, null, 131, null],
    // (80 + 85.5) / 2 = 82.75; (70 + 71.1) / 2 = 70.55
    [82.8, 70.6, 131, null],
  ])
  expect(yAxisConfig).toMatchObject({ min: 0, max: 140 })
})

it('draws the first rank on top, and below it the others down to the lowest one', () => {
  const axisOf = (ranks: StudentTrend['ranks']) =>
    comparisonChart({ ranks }, [], sheetsFor(ranks!), 'rank').yAxisConfig
  expect(axisOf([3, 12, null])).toMatchObject({ min: 12, max: 1, steps: 11 })
  expect(axisOf([1, 0])).toMatchObject({ min: 2, max: 1, steps: 1 })
})

it('finds a pupil again in another subject', () => {
  const guest = { studentId: null, studentName: '旁听生' }
  const namesake = { studentId: 3, studentName: '旁听生' }
  const list = [namesake, { studentId: '7' }, { ...guest }, guest]
  expect(findPupil(list, { studentId: 7 })).toBe(list[1])
  expect(findPupil(list, { ...guest })).toBe(list[2])
  // Two may have the same name.
  expect(findPupil(list, guest)).toBe(guest)
  expect(findPupil(list, { studentId: 8 })).toBeUndefined()
})

it('groups missing columns by subject', () => {
  const column = (missingSubject: string, sheetId: number) => ({ missingSubject, sheetId })
  const [first, second, third] = [column('英语', 1), column('数学', 1), column('英语', 2)]
  expect(missingBySubject([first, second, third])).toEqual([
    ['英语', [first, third]],
    ['数学', [second]],
  ])
})
