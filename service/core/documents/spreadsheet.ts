import { columnWidths, type Cell, type Sheet } from './report'

/** Tables as an Excel workbook (xlsx); numbers stay numbers. */
export async function spreadsheet(sheets: Sheet[]): Promise<Buffer> {
  const { default: writeExcelFile } = await import('write-excel-file/node')
  return writeExcelFile(
    sheets.map(({ name, note, rows: [head = [], ...rows] }) => ({
      sheet: sheetName(name),
      columns: columnWidths([head, ...rows]).map((width) => ({ width })),
      stickyRowsCount: 1,
      data: [
        head.map((value) => ({
          ...centred(value),
          fontWeight: 'bold' as const,
          backgroundColor: '#eef2f1',
        })),
        ...rows.map((row) => row.map(centred)),
        ...(note ? [[], [{ value: note, textColor: '#6b7280' }]] : []),
      ],
    })),
  ).toBuffer()
}

const centred = (value: Cell) => ({ value: value ?? undefined, align: 'center' as const })

/** Excel limits a sheet name to 31 characters and forbids these. */
const sheetName = (name: string) => name.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31) || '表格'
