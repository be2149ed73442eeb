/*
 * Taps through the heads of a table and checks the order of the rows after each tap.
 */
import { expect, it } from 'vitest'
import { byRank, nextSorting, sortRows } from './sorting'

it('sorts by one head at a time, and keeps those without a value last', () => {
  const rows = [
    { studentName: '甲', classRank: 2, score: '80' },
    { studentName: '乙', classRank: null, score: 90 },
    { studentName: '丙', classRank: 1, score: 80 },
    { studentName: '丁', classRank: 3, score: '' },
  ]
  let sorting = byRank
  const names = () => sortRows(rows, sorting).map(({ studentName }) => studentName)
  const orders = [names().join('')]
  for (const key of ['classRank', 'score', 'score', 'classRank']) {
    sorting = nextSorting(sorting, key)
    orders.push(names().join(''))
  }
  // Scores start with the most, so 丁 with its blank text, read as 0, ends last; 甲 and 丙 tie at 80
  // and keep their order both ways.
  expect(orders).toEqual(['丙甲丁乙', '丁甲丙乙', '乙甲丙丁', '丁甲丙乙', '丙甲丁乙'])
})
