import { read, utils } from '@e965/xlsx'
import { Refusal } from '@service/core/http/refusal'

export interface TableCell {
  /** As displayed and trimmed: 001 keeps its zeros. */
  text: string
  /** As stored: 95.5, even where it is displayed as 96. */
  value: unknown
}

/** The rows of the first sheet in an .xlsx or .xls file. */
export function readTable(bytes: Buffer): TableCell[][] {
  // The reader takes any text for a table of one column.
  const isWorkbook = [zipStart, oldWorkbookStart].some((start) =>
    bytes.subarray(0, 4).equals(start),
  )
  if (!isWorkbook) throw new Refusal(400, '文件无法识别，请使用标准模板')
  try {
    const { SheetNames, Sheets } = read(bytes, { dense: true, sheetRows: 2000 })
    const rowsOf = (raw: boolean): unknown[][] =>
      utils.sheet_to_json(Sheets[SheetNames[0]], { header: 1, raw, blankrows: true })
    const stored = rowsOf(true)
    return rowsOf(false).map((row, index) =>
      // A row has no entries for its empty cells.
      Array.from(row, (cell, column) => ({
        text: String(cell ?? '').trim(),
        value: stored[index][column],
      })),
    )
  } catch {
    throw new Refusal(400, '文件无法识别，请使用标准模板')
  }
}

const zipStart = Buffer.from('504b0304', 'hex')
const oldWorkbookStart = Buffer.from('d0cf11e0', 'hex')
