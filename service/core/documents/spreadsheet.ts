import { cellText, columnWidths, type Cell, type Sheet } from './report'

/** Tables as an Excel workbook (xlsx); numbers stay numbers. */
export async function spreadsheet(sheets: Sheet[]): Promise<Buffer> {
  const { default: writeExcelFile } = await import('write-excel-file/node')
  return writeExcelFile(
    sheets.map(({ name, note, rows: [head = [], ...rows] }) => {
      const widths = columnWidths([head, ...rows]).map((width, column) =>
        rows.some((row) => isParagraph(row[column])) ? paragraphWidth : width,
      )
      return {
        sheet: sheetName(name),
        columns: widths.map((width) => ({ width })),
        stickyRowsCount: 1,
        data: [
          head.map((value) => ({
            ...centred(value),
            fontWeight: 'bold' as const,
            backgroundColor: '#eef2f1',
          })),
          ...rows.map((row) => layOutRow(row)),
          ...(note ? [[], [{ value: note, textColor: '#6b7280' }]] : []),
        ],
      }
    }),
  ).toBuffer()
}

const centred = (value: Cell) => ({ value: value ?? undefined, align: 'center' as const })

/** In letters, of which a Chinese character takes two. */
const paragraphWidth = 80
const isParagraph = (value: Cell) => cellText(value).length > 40
const [lineHeight, tallestRow] = [15, 409]

/** Paragraphs fill several lines, for which a row without a height makes no room everywhere. */
function layOutRow(row: Cell[]) {
  const lines = row.filter(isParagraph).map((value) =>
    cellText(value)
      .split('\n')
      .reduce((sum, line) => sum + Math.ceil((line.length * 2 + 2) / paragraphWidth), 0),
  )
  const height = lines.length ? Math.min(tallestRow, Math.max(...lines) * lineHeight) : undefined
  return row.map((value) => ({
    ...centred(value),
    alignVertical: 'center' as const,
    ...(isParagraph(value) && { align: 'left' as const, wrap: true }),
    height,
  }))
}

/** Excel limits a sheet name to 31 characters and forbids these. */
const sheetName = (name: string) => name.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31) || '表格'
