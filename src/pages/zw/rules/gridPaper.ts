/**
 * Layout for Chinese composition paper: 13 cells a row, with line-breaking rules for punctuation.
 */
export interface GridCell {
  /** One character, or two that share the cell. */
  content: string
  /** Punctuation that hangs beyond the end of a full row. */
  isHanging: boolean
  /** Two marks side by side. */
  isPaired: boolean
  /** An opening mark in the last cell, with the character that it opens. */
  isEndMerged?: true
}

/** Cells per row, not counting a hanging one. */
export const CELLS = 13

/** Every row of a paragraph but the last one is full. */
export type GridRow = GridCell[]

/** Takes no cell, and keeps its neighbours from sharing one. */
const zeroWidthSpace = '\u200B'

const hangingMarks = new Set('，。！？；：”’、…—）】》')
const openingMarks = new Set('（【《〈“‘〔［｛')
const pairedMarks = new Set(
  '。” ！” …” ；” ？” ：“ ：’ ，’ 。’ ！’ ？’ ；’ ？！ ；《 ，《 》， 》、 》。 》？'.split(' '),
)

const isHangingMark = (char: string) => hangingMarks.has(char)
const isOpeningMark = (char: string) => openingMarks.has(char)
const isDigitChar = (char?: string) => char !== undefined && char >= '0' && char <= '9'
/** These are always written twice. */
const isEllipsisOrDash = (char: string) => char === '…' || char === '—'

/** `position` is the number of filled cells in the row. An opening mark never ends a row. */
const canShareCell = (position: number, first: string, second: string) =>
  pairedMarks.has(first + second) && !(isOpeningMark(second) && position + 1 >= CELLS)

const normalizeEllipsisDash = (text: string) =>
  text.replace(/(?:…|\.{3,})+/g, '……').replace(/[—–―]+/g, '——')

export const toGridRows = (text?: string | null) => (text ? layoutGridRows(toElements(text)) : [])

/** A paragraph is indented by two cells. */
export const toIndentedGridRows = (text?: string | null) =>
  text ? layoutGridRows([' ', ' ', ...toElements(text)]) : []

/** A surrogate pair takes two cells: the whole character, then an empty one. */
const toElements = (text: string) =>
  [...normalizeEllipsisDash(text)].flatMap((char) => (char.length === 2 ? [char, ''] : char))

function layoutGridRows(elements: string[]): GridRow[] {
  const rows: GridRow[] = []
  let row: GridRow = []
  /** Trailing spaces take no cells. */
  const end = elements.findLastIndex((element) => element !== ' ') + 1
  let i = 0
  while (i < elements.length) {
    if (elements[i] === zeroWidthSpace) {
      i += 1
      continue
    }
    const taken = takeCell(elements, i, row.length)
    row.push(taken.cell)
    i = taken.next
    if (row.length === CELLS) {
      const hanging = takeHangingCell(elements, i)
      if (hanging) {
        row.push(hanging.cell)
        i = hanging.next
      }
      rows.push(row)
      row = []
    }
    if (i >= end) break
  }
  return row.length ? [...rows, row] : rows
}

interface Taken {
  cell: GridCell
  /** The index of the next unused element. */
  next: number
}

/** The cell at `position` (from 0) of a row, with the text from `i` on. */
function takeCell(elements: string[], i: number, position: number): Taken {
  const first = elements[i]
  const second: string | undefined = elements[i + 1]
  const single = { content: first, isHanging: false, isPaired: false }
  if (second === undefined) return { cell: single, next: i + 1 }

  const double = { ...single, content: first + second }
  const third = elements[i + 2]
  const afterMarks = third === zeroWidthSpace ? i + 3 : i + 2
  if (canShareCell(position, first, second)) {
    return { cell: { ...double, isPaired: true }, next: afterMarks }
  }
  if (isDigitChar(first) && isDigitChar(second)) return { cell: double, next: i + 2 }

  const canMerge =
    second !== zeroWidthSpace &&
    !isEllipsisOrDash(second) &&
    !(isDigitChar(second) && isDigitChar(third))
  if (position === CELLS - 1 && isOpeningMark(first) && canMerge) {
    return { cell: { ...double, isEndMerged: true }, next: afterMarks }
  }
  return { cell: single, next: i + 1 }
}

/** What may hang after a full row, so that the next one doesn't start with a closing mark. */
function takeHangingCell(elements: string[], from: number): Taken | undefined {
  let i = from
  while (elements[i] === zeroWidthSpace) i += 1
  const mark: string | undefined = elements[i]
  const second: string | undefined = elements[i + 1]
  if (mark === undefined || !isHangingMark(mark)) return undefined
  if (isEllipsisOrDash(mark) && second === mark) return undefined
  const isPaired = second !== undefined && canShareCell(CELLS, mark, second)
  const content = isPaired ? mark + second : mark
  return { cell: { content, isHanging: true, isPaired }, next: i + content.length }
}
