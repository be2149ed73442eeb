/*
 * Turns typed text into a JPEG of a handwritten-looking sheet. The text is cut into paragraphs, a
 * title is split off, and one of two painters breaks the rest into rows. Both painters count their
 * rows before they open the sheet, since its height follows from that number, and then draw row by
 * row.
 */
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas'
import { Refusal } from '../http/router'
import { kai } from './fonts'
import { fillSquares } from './squares'

const width = 1240
const margin = 80
const ink = '#23304a'
/** A few words still look like a sheet of paper. */
const fewestRows = 8
/** Far more than the app lets anybody type. */
const mostRows = 300

const columns = 20
/**
 * (1240 - 2 * 80) / 20 makes squares of 54, and so rows of 74 with the space between them.
 */
const square = (width - 2 * margin) / columns
const rowHeight = { squares: square + 20, lines: 68 }

/** Typed text as the picture of an essay sheet: squared paper for Chinese, lined for English. */
export async function drawEssay(text: string): Promise<Buffer> {
  // Blank lines vanish here, because flatMap drops an empty array.
  const paragraphs = text.split('\n').flatMap((line) => line.trim() || [])
  const title = hasTitle(paragraphs) ? paragraphs.shift()! : ''
  const draw = isChinese(text) ? drawSquares : drawLines
  return draw(title, paragraphs).encode('jpeg', 85)
}

/** A first line of its own, short and without a full stop. */
function hasTitle([first = '', ...others]: string[]): boolean {
  return (
    others.length > 0 &&
    first.length <= (isChinese(first) ? 16 : 50) &&
    !/[。.!！,，:：]$/.test(first)
  )
}

/**
 * Weighs Chinese characters against whole English words, not letters. A tie counts as Chinese, so
 * text with neither gets squared paper.
 */
function isChinese(text: string): boolean {
  const characters = text.match(/\p{Script=Han}/gu)?.length ?? 0
  return characters >= (text.match(/[a-z]+/gi)?.length ?? 0)
}

function drawSquares(title: string, paragraphs: string[]) {
  const rows = paragraphs.flatMap((paragraph) => fillSquares(paragraph, columns))
  const { canvas, context, top, count } = openSheet(title, rows.length, rowHeight.squares)
  context.strokeStyle = '#8fbf9f'
  context.lineWidth = 1.5

  for (let row = 0; row < count; row += 1) {
    const y = top + row * rowHeight.squares
    // Centres text over its squares: column 0 with a width of 1 has its middle at 80 + 27 = 107.
    // The last argument squeezes wider text into the squares, less 4.
    const write = (text: string, column: number, wide = 1) => {
      const middle = margin + (column + wide / 2) * square
      context.fillText(text, middle, y + square / 2, wide * square - 4)
    }
    for (let column = 0; column < columns; column += 1) {
      context.strokeRect(margin + column * square, y, square, square)
    }
    let column = 0
    for (const { text, width: wide } of rows[row]?.squares ?? []) {
      write(text, column, wide)
      column += wide
    }
    // Column 20 is one past the last square, so this lands in the right margin.
    write(rows[row]?.beside ?? '', columns)
  }
  return canvas
}

function drawLines(title: string, paragraphs: string[]) {
  // Measuring needs a context before the sheet exists, so a tiny canvas lends one. Its font must
  // be the one drawn with, or lines would break in the wrong places.
  const pen = createCanvas(1, 1).getContext('2d')
  pen.font = fontOf(36)
  const rows = paragraphs.flatMap((paragraph) => wrap(pen, `    ${paragraph}`))
  const { canvas, context, top, count } = openSheet(title, rows.length, rowHeight.lines)
  // The sheet comes with a larger font and centred text, for titles and squares, so both are set
  // anew.
  context.font = pen.font
  context.textAlign = 'left'
  context.strokeStyle = '#a9c4dd'

  for (let row = 0; row < count; row += 1) {
    const y = top + row * rowHeight.lines
    context.strokeRect(margin, y + rowHeight.lines, width - 2 * margin, 0)
    context.fillText(rows[row] ?? '', margin, y + rowHeight.lines - 26)
  }
  return canvas
}

function openSheet(title: string, rows: number, height: number) {
  // Checked before the canvas is made, whose memory grows with the rows.
  if (rows > mostRows) throw new Refusal(400, '文字过长，请分成几篇上传')
  const count = Math.max(rows, fewestRows)
  const top = margin + (title ? 90 : 0)
  const canvas = createCanvas(width, top + count * height + margin)
  const context = canvas.getContext('2d')
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.fillStyle = ink
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.font = fontOf(50)
  context.fillText(title, width / 2, margin + 25, width - 2 * margin)
  context.font = fontOf(42)
  return { canvas, context, top, count }
}

const fontOf = (size: number) => `${size}px "${kai()}"`

/** Breaks between words, and between Chinese characters. */
function wrap(pen: SKRSContext2D, text: string): string[] {
  const lines = ['']
  // Pieces are white space, runs of up to 30 other characters, or single Chinese characters. A
  // longer run is split, so it can break within a word.
  for (const piece of text.match(/\s+|[^\s\p{Script=Han}]{1,30}|./gsu) ?? []) {
    const line = lines.at(-1)! + piece
    // Spaces at the end don't count towards the width, and a new line drops those at its start;
    // the indent survives because it opens the first line.
    if (pen.measureText(line.trimEnd()).width <= width - 2 * margin) lines[lines.length - 1] = line
    else lines.push(piece.trimStart())
  }
  return lines
}
