/*
 * Fills A4 pages with a grid of twelve cells, row by row, and numbers the pages in their titles.
 * For each code, drawCell draws a dashed border to cut along, the QR code, the name and the note,
 * all centred on the middle of the cell. Both functions write through the same helper, which sets
 * font and colour itself but relies on the alignment set when the page begins.
 */
import { PDFDocument, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import { drawQrCode } from '@service/core/pictures/qrCode'
import { wrapText } from '@service/core/pictures/wrapText'

export interface LabelledCode {
  text: string
  name: string
  /** Small letters under the name; may be empty. */
  note: string
}

/** In points, on A4. */
const page = { width: 595, height: 842, margin: 36, heading: 34 }
const [columns, rows] = [3, 4]
const cell = {
  width: (page.width - 2 * page.margin) / columns,
  height: (page.height - 2 * page.margin - page.heading) / rows,
}
const codeSize = 122

/** QR codes as a PDF to print and cut up, each with its label. */
export function qrCodeSheets(title: string, codes: LabelledCode[]): Buffer {
  const pdf = new PDFDocument({ title })
  const perPage = columns * rows
  const pageCount = Math.ceil(codes.length / perPage)
  for (let number = 1; number <= pageCount; number += 1) {
    const pen = pdf.beginPage(page.width, page.height) as SKRSContext2D
    pen.textAlign = 'center'
    pen.textBaseline = 'middle'
    write(pen, `${title}（${number}/${pageCount}）`, page.width / 2, page.margin + 8, 14)
    codes.slice((number - 1) * perPage, number * perPage).forEach((code, index) => {
      const x = page.margin + (index % columns) * cell.width
      // The fifth code of a page has index 4: column 1, row 1, so x is 36 + 174.3 and y is 70 +
      // 184.
      const y = page.margin + page.heading + Math.floor(index / columns) * cell.height
      drawCell(pen, code, x, y)
    })
    pdf.endPage()
  }
  return pdf.close()
}

function drawCell(pen: SKRSContext2D, { text, name, note }: LabelledCode, x: number, y: number) {
  pen.strokeStyle = '#b6bcc4'
  pen.lineWidth = 0.5
  pen.setLineDash([4, 3])
  pen.strokeRect(x, y, cell.width, cell.height)

  const middle = x + cell.width / 2
  drawQrCode(pen, text, { left: middle - codeSize / 2, top: y + 12, size: codeSize })
  pen.font = fontOf(14)
  // A name too long for one line is cut to its first, whose last letter gives way to the ellipsis.
  const [line, ...rest] = wrapText(pen, name, cell.width - 16)
  write(pen, rest.length ? `${line.slice(0, -1)}…` : line, middle, y + codeSize + 26, 14)
  write(pen, note, middle, y + codeSize + 43, 10)
}

function write(pen: SKRSContext2D, text: string, x: number, y: number, size: number) {
  pen.font = fontOf(size)
  pen.fillStyle = '#1f2937'
  if (text) pen.fillText(text, x, y)
}

const fontOf = (size: number) => `${size}px "${kai(700)}"`
