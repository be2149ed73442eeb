import { expect, it } from 'vitest'
import type { StudentTrend } from '@/api/scores/comparison'
import { comparisonChart, comparisonRows, findPupil, missingBySubject } from './comparison'

const sheetsFor = (values: unknown[]) => values.map((_, index) => ({ id: index }))

it.each<['score' | 'rank', StudentTrend['scores'], string]>([
  ['score', [80, 85.5, 85.5], '80 -- | 85.5 5.5 better | 85.5 0'],
  ['score', ['90', 72.3], '90 -- | 72.3 17.7 worse'],
  // A pupil who was absent has neither a score nor a change.
  ['score', [80, null, 90], '80 -- | -- -- | 90 --'],
  ['rank', [5, 3, 5], '5 -- | 3 2 better | 5 2 worse'],
  ['rank', [0, 4], '0 -- | 4 4 better'],
])('compares each %s of %j with the one before', (figure, values, lines) => {
  const pupil = { scores: values, ranks: values }
  const rows = comparisonRows(pupil, sheetsFor(values!), figure)
  const written = rows.map(({ value, change, trend }) =>
    [value, change, ...(trend === 'same' ? [] : [trend])].join(' '),
  )
  expect(written.join(' | ')).toBe(lines)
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

it('draws the ranks down to the lowest one', () => {
  const axisOf = (ranks: StudentTrend['ranks']) =>
    comparisonChart({ ranks }, [], sheetsFor(ranks!), 'rank').yAxisConfig
  expect(axisOf([3, 12, null])).toMatchObject({ min: 0, max: 12, steps: 12 })
  expect(axisOf([null, null])).toMatchObject({ max: 1, steps: 1 })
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
