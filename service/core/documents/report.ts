export type Cell = string | number | null | undefined

/** What a document shows from top to bottom, whether it becomes Word or PDF. */
export interface Report {
  title: string
  parts: ReportPart[]
}

export type ReportPart =
  /** A paragraph; a line break within it begins a new line. */
  | string
  /** One that stands in the middle, or at the right edge like a signature. */
  | { line: string; at: 'center' | 'end' }
  | { heading: string }
  /** The first row names the columns. */
  | { table: Cell[][] }
  | { picture: Buffer }
  /** What follows begins on a new page: the next pupil, for example. */
  | { newPage: true }

export interface Sheet {
  name: string
  /** The first row names the columns. */
  rows: Cell[][]
}

export interface ArchivedFile {
  name: string
  bytes: Buffer
}

export const cellText = (cell: Cell) => String(cell ?? '')

/** How wide each column wants to be, in letters; a Chinese character takes the room of two. */
export function columnWidths(rows: Cell[][]): number[] {
  const widthOf = (cell: Cell) => cellText(cell).replace(/[^\x20-\x7e]/g, '  ').length
  const count = Math.max(...rows.map((row) => row.length))
  return Array.from({ length: count }, (_, column) => {
    const widest = Math.max(...rows.map((row) => widthOf(row[column])))
    return Math.min(Math.max(widest, 4), 40) + 2
  })
}
