import { loadImage, PDFDocument, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'
import { missingPicture, preparePicture } from './picture'
import { cellText, columnWidths, type Cell, type Report } from './report'

/** A4 in points. */
const page = { width: 595, height: 842, margin: 56 }
const textWidth = page.width - 2 * page.margin
const bottom = page.height - page.margin
const ink = '#1f2937'
/** Leaves room for the heading above it. */
const tallestPicture = bottom - page.margin - 50

const styles = {
  title: { size: 20, weight: 700, line: 30, before: 0, after: 14 },
  heading: { size: 14, weight: 700, line: 22, before: 12, after: 6 },
  text: { size: 12, weight: 500, line: 20, before: 0, after: 6 },
} as const
const table = { size: 10.5, line: 16, padding: 6 }

/** A report as a PDF. Its text can be searched and copied. */
export async function pdfDocument({ title, parts }: Report): Promise<Buffer> {
  const pdf = new PDFDocument({ title, encodingQuality: 82 })
  let pageNumber = 0
  let pen: SKRSContext2D
  let y: number

  startPage()
  write(title, 'title', 'center')
  for (const part of parts) {
    if (typeof part === 'string') write(part, 'text')
    else if ('line' in part) write(part.line, 'text', part.at)
    else if ('heading' in part) write(part.heading, 'heading')
    else if ('table' in part) drawTable(part.table)
    else if ('picture' in part) await drawPicture(part.picture)
    else startPage()
  }
  endPage()
  return pdf.close()

  function startPage() {
    if (pageNumber) endPage()
    pageNumber += 1
    pen = pdf.beginPage(page.width, page.height) as SKRSContext2D
    pen.fillStyle = ink
    pen.strokeStyle = '#9ca3af'
    pen.lineWidth = 0.5
    pen.textBaseline = 'middle'
    y = page.margin
  }

  function endPage() {
    pen.font = fontOf(9, 500)
    pen.textAlign = 'center'
    pen.fillText(String(pageNumber), page.width / 2, page.height - page.margin / 2)
    pdf.endPage()
  }

  function makeRoom(height: number) {
    if (y + height > bottom && y > page.margin) startPage()
  }

  function write(text: string, kind: keyof typeof styles, at?: 'center' | 'end') {
    const { size, weight, line, before, after } = styles[kind]
    pen.font = fontOf(size, weight)
    const lines = text.split('\n').flatMap((part) => wrapText(pen, part, textWidth))
    if (y > page.margin) y += before
    // Keeps a heading on the same page as its first lines.
    makeRoom(kind === 'heading' ? line * 3 : line)
    for (const text of lines) {
      makeRoom(line)
      pen.font = fontOf(size, weight)
      const free = at ? textWidth - pen.measureText(text).width : 0
      drawLine(text, page.margin + (at === 'center' ? free / 2 : free), y + line / 2)
      y += line
    }
    y += after
  }

  /**
   * Between digits the font substitutes a colon glyph that can't be copied, so it is drawn alone.
   */
  function drawLine(text: string, x: number, middle: number) {
    for (const piece of text.split(/(?<=\d)(:)(?=\d)/)) {
      pen.fillText(piece, x, middle)
      x += pen.measureText(piece).width
    }
  }

  function drawTable(rows: Cell[][]) {
    const wanted = columnWidths(rows)
    const total = wanted.reduce((sum, width) => sum + width, 0)
    const widths = wanted.map((width) => (width / total) * textWidth)

    rows.forEach((row, index) => {
      const height = drawRow(row, index === 0, true)
      if (y + height > bottom) {
        startPage()
        if (index > 0) drawRow(rows[0], true)
      }
      drawRow(row, index === 0)
    })
    y += styles.text.after * 2

    /** Returns the height of the row. With `isTrial` it only measures. */
    function drawRow(row: Cell[], isHead: boolean, isTrial = false): number {
      pen.font = fontOf(table.size, isHead ? 700 : 500)
      const cells = widths.map((width, column) =>
        wrapText(pen, cellText(row[column]), width - 2 * table.padding),
      )
      const lines = Math.max(...cells.map((cell) => cell.length))
      const height = lines * table.line + 2 * table.padding
      if (isTrial) return height
      let x = page.margin
      cells.forEach((cell, column) => {
        pen.fillStyle = isHead ? '#eef2f1' : 'white'
        pen.fillRect(x, y, widths[column], height)
        pen.strokeRect(x, y, widths[column], height)
        pen.fillStyle = ink
        cell.forEach((line, index) => {
          drawLine(line, x + table.padding, y + table.padding + (index + 0.5) * table.line)
        })
        x += widths[column]
      })
      y += height
      return height
    }
  }

  async function drawPicture(bytes: Buffer) {
    const prepared = await preparePicture(bytes)
    if (!prepared) return write(missingPicture, 'text')
    const scale = Math.min(textWidth / prepared.width, tallestPicture / prepared.height)
    const [width, height] = [prepared.width * scale, prepared.height * scale]
    makeRoom(height)
    const image = await loadImage(prepared.bytes)
    pen.drawImage(image, (page.width - width) / 2, y, width, height)
    y += height + styles.text.after
  }
}

const fontOf = (size: number, weight: 500 | 700) => `${size}px "${kai(weight)}"`
