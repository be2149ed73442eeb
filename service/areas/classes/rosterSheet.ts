import { read, utils } from '@e965/xlsx'
import { Refusal } from '@service/core/http/refusal'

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
  const rows = firstSheet(bytes).map((row) => row.map((cell) => String(cell ?? '').trim()))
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

function firstSheet(bytes: Buffer): unknown[][] {
  // The reader takes any text for a table of one column.
  const isWorkbook = [zipStart, oldWorkbookStart].some((start) =>
    bytes.subarray(0, 4).equals(start),
  )
  if (!isWorkbook) throw new Refusal(400, '文件无法识别，请使用标准模板')
  try {
    const { SheetNames, Sheets } = read(bytes, { dense: true, sheetRows: 2000 })
    // As displayed, so that 001 keeps its zeros.
    return utils.sheet_to_json(Sheets[SheetNames[0]], { header: 1, raw: false, blankrows: true })
  } catch {
    throw new Refusal(400, '文件无法识别，请使用标准模板')
  }
}

const zipStart = Buffer.from('504b0304', 'hex')
const oldWorkbookStart = Buffer.from('d0cf11e0', 'hex')
