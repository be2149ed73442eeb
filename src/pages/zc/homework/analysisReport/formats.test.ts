import { expect, it } from 'vitest'
import { nextSorting, percent, sortRows, type SortKey } from './formats'

it.each([
  [0.5, '50%'],
  [0.1234, '12.3%'],
  [0.999, '99.9%'],
  [0.9999, '100%'],
  [1.2, '100%'],
  [-1, '0%'],
  [null, '0%'],
  ['0.25', '25%'],
  [undefined, '--'],
  ['—', '--'],
])('shows the rate %s as %s', (rate, text) => expect(percent(rate)).toBe(text))

it('sorts by one head at a time, and keeps those without a value last', () => {
  const rows = [
    { studentName: '甲', classRank: 2, score: 80 },
    { studentName: '乙', classRank: null, score: 90 },
    { studentName: '丙', classRank: 1, score: 80 },
  ]
  let sorting = { key: 'classRank' as SortKey, isAscending: true }
  const names = () => sortRows(rows, sorting).map(({ studentName }) => studentName)
  const orders = [names().join('')]
  for (const key of ['classRank', 'score', 'score', 'classRank'] as const) {
    sorting = nextSorting(sorting, key)
    orders.push(names().join(''))
  }
  expect(orders).toEqual(['丙甲乙', '甲丙乙', '乙甲丙', '甲丙乙', '丙甲乙'])
})
