/*
 * Checks how a pupil's exams become table rows, chart lines and labels, how a pupil is found in
 * another list, and how missing columns are grouped. Sheets and figures are matched by their place
 * in the arrays, so most cases need sheets with nothing but an id.
 */
import { expect, it } from 'vitest'
import type { StudentTrend } from '@/api/scores/comparison'
import { comparisonChart, comparisonRows, findPupil, missingBySubject } from './comparison'

const sheetsFor = (values: unknown[]) => values.map((_, index) => ({ id: index }))

it.each<[string, StudentTrend, scores: string, ranks: string]>([
  [
    'in points or in places',
    { scores: ['83', 93.5, 93.5, 60.2], ranks: [17, 21, 21, '3'] },
    '83 -- | 93.5 10.5 better | 93.5 0 | 60.2 33.3 worse',
    '17 -- | 21 4 worse | 21 0 | 3 18 better',
  ],
  [
    'not with an exam that the pupil has missed',
    { scores: [80, null, 90], ranks: [5, null, 3] },
    '80 -- | -- -- | 90 --',
    '5 -- | -- -- | 3 --',
  ],
])('compares each exam with the one before %s', (_, pupil, scores, ranks) => {
  // Writes each row as value, change and trend, leaving out the trend 'same'. Ranks are subtracted
  // the other way round than scores: from 17 to 21 is "4 worse", from 21 to 3 "18 better".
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
  // Nobody has a fourth score, so both lines end in null instead of 0. The empty string and the
  // missing places don't count in the averages, which leaves 131 alone at the third exam.
  expect(chartData.datasets.map(({ data }) => data)).toEqual([
    [80, null, 131, null],
    // (80 + 85.5) / 2 = 82.75; (70 + 71.1) / 2 = 70.55
    [82.8, 70.6, 131, null],
  ])
  expect(yAxisConfig).toMatchObject({ min: 0, max: 140 })
})

it('draws the ranks from 0 up to the largest one', () => {
  const axisOf = (ranks: StudentTrend['ranks']) =>
    comparisonChart({ ranks }, [], sheetsFor(ranks!), 'rank').yAxisConfig
  // The missing rank counts as 0 when the largest is sought, and there is one step for each place.
  expect(axisOf([3, 12, null])).toMatchObject({ min: 0, max: 12, steps: 12 })
  expect(axisOf([1, 0])).toMatchObject({ min: 0, max: 1, steps: 1 })
})

it.each([
  [5, '期中考试 考试成绩 期中考试 期中考试 期中...'],
  [6, '期中... 考试... 期中... 期中... 期中... 期中...'],
])('shortens the names of %i exams as their room demands', (count, labels) => {
  const sheets = Array.from({ length: count }, (_, id) => ({
    id,
    sheetName: id === 1 ? null : '期中考试',
  }))
  // Up to five names only the last is cut, from six on all are. The sheet without a name reads
  // 考试成绩 in full but 考试... when cut.
  expect(comparisonChart({}, [], sheets, 'score').chartData.labels.join(' ')).toBe(labels)
})

it('finds a pupil again in another subject', () => {
  const guest = { studentId: null, studentName: '旁听生' }
  const namesake = { studentId: 3, studentName: '旁听生' }
  const list = [namesake, { studentId: '7' }, { ...guest }, guest]
  // Ids are compared as strings, so 7 finds '7'.
  expect(findPupil(list, { studentId: 7 })).toBe(list[1])
  // A pupil without an id is matched by name among others without one, which passes over the
  // namesake with id 3.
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
