/** The content of one square, or of two: "……" and "——" are never split. */
export interface Square {
  text: string
  width: 1 | 2
}

export interface SquareRow {
  squares: Square[]
  /** Closing marks that don't fit go beside the row, not at the start of the next. */
  beside?: string
}

const indent: Square = { text: '', width: 2 }
const isClosing = /^[，。！？；：、”’）》】」』,.!?;:)]+$/
const isOpening = /^[“‘（《【「『]$/

/** Lays out a paragraph as pupils do: indented by two squares, two digits or letters a square. */
export function fillSquares(paragraph: string, columns: number): SquareRow[] {
  const rows: SquareRow[] = [{ squares: [indent] }]
  let free = columns - indent.width

  for (const square of split(paragraph)) {
    const row = rows.at(-1)!
    if (free === 0 && isClosing.test(square.text)) {
      row.beside = (row.beside ?? '') + square.text
      continue
    }
    const isLonely = free === 1 && isOpening.test(square.text)
    if (free < square.width || isLonely) {
      rows.push({ squares: [] })
      free = columns
    }
    rows.at(-1)!.squares.push(square)
    free -= square.width
  }
  return rows
}

function split(paragraph: string): Square[] {
  const pieces = paragraph.match(/…+|—+|[，。！？；：][”’》]|[\x21-\x7e]{1,2}|./gsu) ?? []
  return pieces.map((piece) => {
    const isDouble = /^[…—]/.test(piece)
    return isDouble ? { text: piece[0].repeat(2), width: 2 } : { text: piece, width: 1 }
  })
}
