export type Cell = string | number | null | undefined

/** The content of a Word or PDF document, from top to bottom. */
export interface Report {
  title: string
  /** Stands under the title in small letters. */
  note?: string
  /** The title names the document, and is not printed. */
  isUntitled?: boolean
  /** A picture behind the text of every page; in Word documents only. */
  background?: Buffer
  parts: ReportPart[]
}

export type ReportPart =
  /**
   * Begins a page with the title, and the page numbers anew. The text stands on top of this page and
   * those that follow, so that each sheet says whose it is.
   */
  | { chapter: string }
  /** A paragraph; a line break within it begins a new line. */
  | string
  /** A paragraph that begins with its subject in bold. */
  | { label: string; text: string }
  /** A centred line, or a right-aligned one such as a signature. */
  | { line: string; at: 'center' | 'end' }
  | { heading: string }
  /** The first row names the columns. */
  | { table: Cell[][] }
  /** It may fill a page, or the given part of one. */
  | { picture: Buffer; height?: number }
  /** A page break. */
  | { newPage: true }

export interface Chapter {
  /** Empty for what stands before the first chapter. */
  name: string
  parts: Array<Exclude<ReportPart, { chapter: string }>>
}

export function chaptersOf({ parts }: Report): Chapter[] {
  const front: Chapter = { name: '', parts: [] }
  const chapters = [front]
  for (const part of parts) {
    if (typeof part === 'object' && 'chapter' in part) {
      chapters.push({ name: part.chapter, parts: [] })
    } else {
      chapters.at(-1)!.parts.push(part)
    }
  }
  return front.parts.length || chapters.length === 1 ? chapters : chapters.slice(1)
}

export interface Sheet {
  name: string
  /** The first row names the columns. */
  rows: Cell[][]
  /** Stands below the table. */
  note?: string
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
