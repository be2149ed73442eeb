export type Cell = string | number | null | undefined

/** The content of a Word or PDF document, from top to bottom. */
export interface Report {
  title: string
  parts: ReportPart[]
}

export type ReportPart =
  /** A paragraph; a line break within it begins a new line. */
  | string
  /** A centred line, or a right-aligned one such as a signature. */
  | { line: string; at: 'center' | 'end' }
  | { heading: string }
  /** The first row names the columns. */
  | { table: Cell[][] }
  | { picture: Buffer }
  /** A page break. */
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

/** The preferred width of each column, in letters; a Chinese character counts as two. */
export function columnWidths(rows: Cell[][]): number[] {
  const widthOf = (cell: Cell) => cellText(cell).replace(/[^\x20-\x7e]/g, '  ').length
  const count = Math.max(...rows.map((row) => row.length))
  return Array.from({ length: count }, (_, column) => {
    const widest = Math.max(...rows.map((row) => widthOf(row[column])))
    return Math.min(Math.max(widest, 4), 40) + 2
  })
}
