import { columnWidths, type Sheet } from './report'

/** Tables as an Excel workbook (xlsx); numbers stay numbers. */
export async function spreadsheet(sheets: Sheet[]): Promise<Buffer> {
  const { default: writeExcelFile } = await import('write-excel-file/node')
  return writeExcelFile(
    sheets.map(({ name, rows: [head = [], ...rows] }) => ({
      sheet: sheetName(name),
      columns: columnWidths([head, ...rows]).map((width) => ({ width })),
      stickyRowsCount: 1,
      data: [
        head.map((value) => ({
          value: value ?? undefined,
          fontWeight: 'bold' as const,
          backgroundColor: '#eef2f1',
        })),
        ...rows,
      ],
    })),
  ).toBuffer()
}

/** Excel limits a sheet name to 31 characters and forbids these. */
const sheetName = (name: string) => name.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31) || '表格'
