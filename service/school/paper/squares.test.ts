/*
 * Checks row breaks around punctuation: closing marks go beside a full row, while an opening mark
 * or a double-width ellipsis moves to the next row.
 */
import { expect, it } from 'vitest'
import { fillSquares } from './squares'

/**
 * Of six columns the indent takes two, so four characters fill the first row.
 */
const rowsOf = (text: string) =>
  fillSquares(text, 6).map(({ squares, beside = '' }) => [
    squares.map((square) => square.text).join(''),
    beside,
  ])

it.each([
  [
    '一二三四，五',
    [
      ['一二三四', '，'],
      ['五', ''],
    ],
  ],
  [
    '一二“四”，五',
    [
      ['一二“四', '”，'],
      ['五', ''],
    ],
  ],
  [
    '一二三四。”！五',
    [
      ['一二三四', '。”！'],
      ['五', ''],
    ],
  ],
  [
    '一二三“五',
    [
      ['一二三', ''],
      ['“五', ''],
    ],
  ],
  [
    '一二三……五',
    [
      ['一二三', ''],
      ['……五', ''],
    ],
  ],
  [
    '一二三四!五',
    [
      ['一二三四', '!'],
      ['五', ''],
    ],
  ],
])('begins no row of "%s" with a closing mark', (text, rows) => {
  expect(rowsOf(text)).toEqual(rows)
})
