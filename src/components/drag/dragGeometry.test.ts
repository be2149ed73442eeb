/*
 * Checks the arithmetic of dropping a cell: which index a point falls on, in a grid of several
 * rows and in a single row, and how the list looks once the entry has moved.
 */
import { describe, expect, it } from 'vitest'
import { cornerOf, moveEntry, indexAt } from './dragGeometry'

const grid = { columns: 3, width: 100, height: 100 }
const strip = { columns: 5, width: 78, height: 100 }

it.each([
  { what: 'on its own cell', x: 100, y: 0, place: 1 },
  { what: 'less than half a cell off', x: 149, y: 49, place: 1 },
  { what: 'half a cell to the right', x: 150, y: 0, place: 2 },
  { what: 'half a cell to the left', x: 50, y: 0, place: 1 },
  { what: 'in the second row', x: 0, y: 100, place: 3 },
  { what: 'on the add button behind the last one', x: 200, y: 100, place: 4 },
  { what: 'below the last row', x: 0, y: 900, place: 4 },
  { what: 'beyond the right edge', x: 400, y: 0, place: 2 },
  { what: 'beyond the left edge', x: -400, y: 100, place: 3 },
  { what: 'above the first row', x: 0, y: -900, place: 0 },
])('five cells in three columns: dropped $what', ({ x, y, place }) => {
  // The column is limited before the row is added, so x 400 stays at 2 and does not run on into
  // the second row. For y 900 the row is 9, and 9 * 3 + 0 is cut to the last index, 4.
  expect(indexAt({ x, y }, grid, 5)).toBe(place)
})

it.each([
  { from: 0, cells: 2.6, place: 3 },
  { from: 0, cells: -9, place: 0 },
  { from: 2, cells: -1.7, place: 0 },
  { from: 2, cells: 0.5, place: 3 },
  { from: 2, cells: -0.5, place: 2 },
  { from: 2, cells: 9, place: 4 },
])('five cells in a row: $cells cells from place $from', ({ from, cells, place }) => {
  const { x, y } = cornerOf(from, strip)
  expect(indexAt({ x: x + cells * strip.width, y }, strip, 5)).toBe(place)
})

describe('the first of four onto the third place', () => {
  // The target counts after the removal: without the 1, index 2 of [2, 3, 4] is before the 4.
  it('is put in there', () => expect(moveEntry([1, 2, 3, 4], 0, 2)).toEqual([2, 3, 1, 4]))
  it('changes places', () => expect(moveEntry([1, 2, 3, 4], 0, 2, false)).toEqual([3, 2, 1, 4]))
})
