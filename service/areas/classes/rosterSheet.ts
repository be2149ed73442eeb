import { readTable } from '@service/core/documents/readTable'

export interface SheetPupil {
  /** As the spreadsheet counts its rows. */
  rowIndex: number
  name: string
  studentNo: string
}

/** What the first row may call its two columns. */
const nameHeadings = /^(学生)?(姓名|名字)/
const numberHeadings = /^(学生)?(学号|编号|座号)/

/** The pupils in the first sheet of an .xlsx or .xls file; a row without any text is left out. */
export function readRosterSheet(bytes: Buffer): SheetPupil[] {
  const rows = readTable(bytes).map((row) => row.map(({ text }) => text))
  const headingAt = rows.findIndex((row) => row.some((cell) => nameHeadings.test(cell)))
  const heading = rows[headingAt] ?? []
  // Without headings the name comes first, as in the template.
  const nameAt = Math.max(
    0,
    heading.findIndex((cell) => nameHeadings.test(cell)),
  )
  const numberAt = heading.findIndex((cell) => numberHeadings.test(cell))

  return rows
    .map((row, index) => ({
      rowIndex: index + 1,
      name: row[nameAt] ?? '',
      studentNo: row[numberAt < 0 ? nameAt + 1 : numberAt] ?? '',
    }))
    .filter(({ rowIndex, name, studentNo }) => rowIndex > headingAt + 1 && (name || studentNo))
}
