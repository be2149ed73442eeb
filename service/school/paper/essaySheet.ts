/*
 * Draws texts as JPEG pictures of essay paper, and names as PNG signatures. `drawEssay` splits off
 * a title and picks squared or lined paper. Both painters break the text into rows first, because
 * `openSheet` needs their number to size the canvas. They then draw with the context and the
 * `write` function that it returns, and depend on the font, ink and alignment that it leaves set.
 */
import { createCanvas, type Canvas } from '@napi-rs/canvas'
import { Refusal } from '@service/core/http/refusal'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'
import { fillSquares } from './squares'

const width = 1240
const margin = 80
const ink = '#23304a'
/** The minimum number of rows, so that a short text still looks like a sheet of paper. */
const minRows = { typed: 8, byHand: 18 }
/** Far more than the app's text fields allow. */
const maxRows = 300

const columns = 20
/**
 * (1240 - 160) / 20 makes squares of 54 pixels. With the gap of 20, a row of squares takes 74.
 */
const square = (width - 2 * margin) / columns
const rowHeight = { squares: square + 20, lines: 68 }

/**
 * Draws a text on an essay sheet: squared paper for Chinese, lined for English. `byHand` imitates
 * a photo of handwriting.
 */
export async function drawEssay(text: string, byHand = false): Promise<Buffer> {
  // `flatMap` flattens the empty array away, so blank lines disappear and the others are trimmed.
  const paragraphs = text.split('\n').flatMap((line) => line.trim() || [])
  // `shift` also removes the title from the paragraphs, or it would be drawn twice.
  const title = hasTitle(paragraphs) ? paragraphs.shift()! : ''
  const draw = isChinese(text) ? drawSquares : drawLines
  return draw(title, paragraphs, byHand).encode('jpeg', 85)
}

/** A parent's signature. */
export async function drawSignature(name: string): Promise<Buffer> {
  const canvas = createCanvas(720, 216)
  const context = canvas.getContext('2d')
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  // Moves the origin to the centre, which is why the name is drawn at 0, 0. The skew makes the
  // line rise to the right and the letters lean right.
  context.transform(1, -0.06, -0.2, 1, canvas.width / 2, canvas.height / 2)
  context.fillStyle = ink
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.font = fontOf(130)
  context.fillText(name, 0, 0)
  return canvas.encode('png')
}

/** A title is a short first line without a full stop. */
function hasTitle([first = '', ...others]: string[]): boolean {
  return (
    others.length > 0 &&
    first.length <= (isChinese(first) ? 16 : 50) &&
    !/[。.!！,，:：]$/.test(first)
  )
}

function isChinese(text: string): boolean {
  // Weighs Han characters against Latin words, not letters: 我爱 apple counts 2 to 1 and is Chinese.
  // Text with neither, such as digits, ties at 0 and also gets squares.
  const characters = text.match(/\p{Script=Han}/gu)?.length ?? 0
  return characters >= (text.match(/[a-z]+/gi)?.length ?? 0)
}

function drawSquares(title: string, paragraphs: string[], byHand: boolean) {
  const rows = paragraphs.flatMap((paragraph) => fillSquares(paragraph, columns))
  const sheet = openSheet(title, rows.length, rowHeight.squares, byHand)
  const { canvas, context, top, count } = sheet
  context.strokeStyle = '#8fbf9f'
  context.lineWidth = 1.5

  for (let row = 0; row < count; row += 1) {
    const y = top + row * rowHeight.squares
    const write = (text: string, column: number, wide = 1) => {
      // The centre of the entry: one square wide in column 3, it lies at 80 + 3.5 * 54 = 269. The
      // last argument of `write` below squeezes wider text to fit, with 2 pixels free on each
      // side.
      const middle = margin + (column + wide / 2) * square
      sheet.write(text, middle, y + square / 2, wide * square - 4)
    }
    for (let column = 0; column < columns; column += 1) {
      context.strokeRect(margin + column * square, y, square, square)
    }
    // Rows past the end of the text have no entry and stay as empty squares.
    let column = 0
    for (const { text, width: wide } of rows[row]?.squares ?? []) {
      write(text, column, wide)
      column += wide
    }
    // Column 20 lies just past the last square, so this text lands in the right margin.
    write(rows[row]?.beside ?? '', columns)
  }
  return canvas
}

function drawLines(title: string, paragraphs: string[], byHand: boolean) {
  // A throwaway canvas, only for measuring: the rows must be known before the real sheet can be
  // created.
  const pen = createCanvas(1, 1).getContext('2d')
  pen.font = fontOf(36)
  const rows = paragraphs.flatMap((paragraph) =>
    wrapText(pen, `    ${paragraph}`, width - 2 * margin),
  )
  const sheet = openSheet(title, rows.length, rowHeight.lines, byHand)
  const { canvas, context, top, count } = sheet
  // `openSheet` leaves a larger font set. Words must be drawn in the font they were wrapped with,
  // or rows would run past the margin.
  context.font = pen.font
  context.textAlign = 'left'
  context.strokeStyle = '#a9c4dd'

  for (let row = 0; row < count; row += 1) {
    const y = top + row * rowHeight.lines
    // A rectangle without height is a single ruled line.
    context.strokeRect(margin, y + rowHeight.lines, width - 2 * margin, 0)
    let x = margin
    // Splits after each space, so a word keeps its space and the measured width includes the gap.
    // Writing word by word gives each its own jitter.
    for (const word of rows[row]?.split(/(?<= )/) ?? []) {
      sheet.write(word, x, y + rowHeight.lines - 26)
      x += context.measureText(word).width
    }
  }
  return canvas
}

function openSheet(title: string, rows: number, height: number, byHand: boolean) {
  // Checked before the canvas is created, since its height grows with the rows.
  if (rows > maxRows) throw new Refusal(400, '文字过长，请分成几篇上传')
  const count = Math.max(rows, byHand ? minRows.byHand : minRows.typed)
  const top = margin + (title ? 90 : 0)
  // Three typed rows of squares under a title still get 8 rows: 170 + 8 * 74 + 80 = 842 pixels.
  const canvas = createCanvas(width, top + count * height + margin)
  const context = canvas.getContext('2d')
  context.fillStyle = byHand ? paperShading(canvas) : 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  // Tilts only what is drawn from here on. The background is already filled, so no corner stays
  // bare.
  if (byHand) context.rotate(jitter(0.008))
  context.fillStyle = ink
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.font = fontOf(50)
  // Saving and restoring confines the shift and jitter to one piece of text; otherwise they would
  // add up.
  const write = (text: string, x: number, y: number, widest = width - 2 * margin) => {
    context.save()
    context.translate(x, y)
    // Jitter imitates handwriting.
    if (byHand) context.transform(1, jitter(0.04), jitter(0.06), 1, jitter(2), jitter(3))
    context.fillText(text, 0, 0, widest)
    context.restore()
  }
  write(title, width / 2, margin + 25)
  context.font = fontOf(42)
  return { canvas, context, top, count, write }
}

function paperShading({ width, height }: Canvas) {
  const light = createCanvas(1, 1).getContext('2d').createLinearGradient(0, 0, width, height)
  light.addColorStop(0, '#fbf9f3')
  light.addColorStop(0.6, '#f3f0e7')
  light.addColorStop(1, '#dcd7ca')
  return light
}

/**
 * A random number between -`most` and `most`.
 */
const jitter = (most: number) => (Math.random() * 2 - 1) * most

const fontOf = (size: number) => `${size}px "${kai()}"`
