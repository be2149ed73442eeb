/*
 * Lays out a report on A4 pages from top to bottom, with `y` as the place where the next part
 * begins. Each chapter opens a page, and its parts go through write, drawTable or drawPicture,
 * which turn to a new page where the room runs out and then move `y` down. These inner functions
 * share the pen, `y`, the chapter and the page number, so startPage has to run before anything is
 * drawn, and endPage before another page or the end of the file.
 */
import { loadImage, PDFDocument, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'
import { missingPicture, preparePicture } from './picture'
import { cellText, chaptersOf, columnWidths, type Cell, type Report } from './report'

/** A4 in points. */
const page = { width: 595, height: 842, margin: 56 }
const textWidth = page.width - 2 * page.margin
const bottom = page.height - page.margin
const ink = '#1f2937'
const pale = '#6b7280'
/** Leaves room for the heading above it. */
const tallestPicture = bottom - page.margin - 40

const styles = {
  title: { size: 18, weight: 700, line: 26, before: 0, after: 8, ink },
  note: { size: 9, weight: 500, line: 14, before: 0, after: 8, ink: pale },
  heading: { size: 13, weight: 700, line: 20, before: 8, after: 4, ink },
  text: { size: 10.5, weight: 500, line: 17, before: 0, after: 4, ink },
} as const
const table = { size: 10, line: 15, padding: 4 }

interface Writing {
  at?: 'center' | 'end'
  /** So many letters at the beginning are bold. */
  boldLetters?: number
}

/** A report as a PDF. Its text can be searched and copied. */
export async function pdfDocument(report: Report): Promise<Buffer> {
  const { title, note, isUntitled } = report
  const pdf = new PDFDocument({ title, encodingQuality: 82 })
  let pageNumber = 0
  let chapter = ''
  let pen: SKRSContext2D
  let y: number

  for (const { name, parts } of chaptersOf(report)) {
    // The number is 0 only before the first chapter, when there is no open page to end.
    if (pageNumber) endPage()
    pageNumber = 0
    chapter = name
    startPage()
    if (!isUntitled) write(title, 'title', { at: 'center' })
    if (note) write(note, 'note', { at: 'center' })
    for (const [index, part] of parts.entries()) {
      if (typeof part === 'string') write(part, 'text')
      else if ('line' in part) write(part.line, 'text', { at: part.at })
      else if ('label' in part) {
        write(`${part.label}　${part.text}`, 'text', { boldLetters: part.label.length })
      } else if ('heading' in part) {
        // The 80 points hold the heading, at most 8 + 20 + 4, and the first lines after it. A
        // picture can't be split, so its whole height is added. The tallest, 690, still fits under
        // a heading at the top of a page: 56 + 20 + 4 + 690 = 770, and the bottom is 786.
        const next = parts[index + 1]
        const isAbovePicture = typeof next === 'object' && 'picture' in next
        // Keeps a heading on the same page as what follows it.
        makeRoom(styles.heading.line * 4 + (isAbovePicture ? (await fitPicture(next)).height : 0))
        write(part.heading, 'heading')
      } else if ('table' in part) drawTable(part.table)
      else if ('picture' in part) await drawPicture(part)
      else nextPage()
    }
  }
  endPage()
  return pdf.close()

  function startPage() {
    pageNumber += 1
    pen = pdf.beginPage(page.width, page.height) as SKRSContext2D
    pen.strokeStyle = '#9ca3af'
    pen.lineWidth = 0.5
    pen.textBaseline = 'middle'
    pen.fillStyle = pale
    pen.font = fontOf(10, 700)
    if (chapter) {
      drawLine(chapter, page.margin, page.margin * 0.6)
      pen.strokeRect(page.margin, page.margin * 0.8, textWidth, 0)
    }
    y = page.margin
  }

  function endPage() {
    // Has to be the last drawing on a page, because it leaves the pen centring text, while
    // drawLine counts from the left.
    pen.font = fontOf(9, 500)
    pen.fillStyle = pale
    pen.textAlign = 'center'
    pen.fillText(String(pageNumber), page.width / 2, page.height - page.margin / 2)
    pdf.endPage()
  }

  function nextPage() {
    endPage()
    startPage()
  }

  function makeRoom(height: number) {
    // At the top of a page a new one offers no more room, so a part that is too high is drawn
    // there instead of leaving an empty page.
    if (y + height > bottom && y > page.margin) nextPage()
  }

  function write(text: string, kind: keyof typeof styles, { at, boldLetters = 0 }: Writing = {}) {
    const { size, weight, line, before, after, ink } = styles[kind]
    // wrapText measures with the pen, so the font has to be set before it.
    pen.font = fontOf(size, weight)
    const lines = text.split('\n').flatMap((part) => wrapText(pen, part, textWidth))
    if (y > page.margin) y += before
    // A short paragraph stays on one page.
    makeRoom(Math.min(lines.length, 4) * line)
    lines.forEach((text, index) => {
      makeRoom(line)
      // makeRoom may have begun a page, which leaves the pen with the chapter's font and colour,
      // so both are set for each line.
      pen.fillStyle = ink
      pen.font = fontOf(size, weight)
      const free = at ? textWidth - pen.measureText(text).width : 0
      const x = page.margin + (at === 'center' ? free / 2 : free)
      const bold = index ? '' : text.slice(0, boldLetters)
      pen.font = fontOf(size, 700)
      const start = drawLine(bold, x, y + line / 2)
      pen.font = fontOf(size, weight)
      drawLine(text.slice(bold.length), start, y + line / 2)
      y += line
    })
    y += after
  }

  /**
   * Between digits the font substitutes a colon glyph that can't be copied, so it is drawn alone.
   * Returns where the line ends.
   */
  function drawLine(text: string, x: number, middle: number): number {
    // The group in the pattern keeps the colon as a piece of its own: 10:05 becomes 10, the colon
    // and 05.
    for (const piece of text.split(/(?<=\d)(:)(?=\d)/)) {
      if (piece) pen.fillText(piece, x, middle)
      x += pen.measureText(piece).width
    }
    return x
  }

  function drawTable(rows: Cell[][]) {
    // Letters serve only as proportions. Columns of 8 and 6 letters share the 483 points as 276
    // and 207.
    const wanted = columnWidths(rows)
    const total = wanted.reduce((sum, width) => sum + width, 0)
    const widths = wanted.map((width) => (width / total) * textWidth)

    rows.forEach((row, index) => {
      // Measured before it is drawn, because a row is never continued on the next page. There the
      // head is repeated, unless it is the head itself that moved.
      const height = drawRow(row, index === 0, true)
      if (y + height > bottom) {
        nextPage()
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

  async function drawPicture(part: { picture: Buffer; height?: number }) {
    const { width, height, bytes } = await fitPicture(part)
    if (!bytes) return write(missingPicture, 'text')
    makeRoom(height)
    pen.drawImage(await loadImage(bytes), (page.width - width) / 2, y, width, height)
    y += height + styles.text.after
  }
}

/** A picture is asked for twice: for its height under a heading, and to draw it. */
const preparedPictures = new WeakMap<Buffer, ReturnType<typeof preparePicture>>()

/** The picture with its size on the page. */
async function fitPicture({ picture, height: share = 1 }: { picture: Buffer; height?: number }) {
  // Keeps the promise, not its result, so that a second call joins a conversion that is still
  // running.
  const preparing = preparedPictures.get(picture) ?? preparePicture(picture)
  preparedPictures.set(picture, preparing)
  const prepared = await preparing
  if (!prepared) return { width: 0, height: 0 }
  const tallest = tallestPicture * share
  // The tighter limit decides, and small pictures are enlarged too. At full share, 1600 by 1200 is
  // scaled by 483 / 1600 to 483 by 362.
  const scale = Math.min(textWidth / prepared.width, tallest / prepared.height)
  return { bytes: prepared.bytes, width: prepared.width * scale, height: prepared.height * scale }
}

const fontOf = (size: number, weight: 500 | 700) => `${size}px "${kai(weight)}"`
