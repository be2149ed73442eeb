/*
 * Lays an essay out on ruled paper and draws the sheets as JPEG pictures. The text is first broken
 * into rows, 15 to a sheet, and a sheet is then drawn with its rows as they are. Both steps share
 * the measures below, so row length and drawing have to change together. Tilts and shifts are
 * random, so two drawings of one sheet differ.
 */
import { fileURLToPath } from 'node:url'
import type { SKRSContext2D } from '@napi-rs/canvas'
import type { EssayLanguage } from '../../src/api/questions'

/** One sheet of writing paper, row by row as the pupil fills it. */
export interface Sheet {
  language: EssayLanguage
  rows: string[]
}

/**
 * 15 rows of 76 from 150 down end at 1290, within the height of 1450.
 */
const paper = { width: 1240, height: 1450, side: 110, top: 150 }
const rowsPerSheet = 15
const rowHeight = 76
const columns = 20
const cell = (paper.width - 2 * paper.side) / columns
const lettersPerRow = 52
/** Signs that never begin a row: they hang beside the one before. */
const handwriting = 'Handwriting'
const fontFile = '@fontsource/lxgw-wenkai/files/lxgw-wenkai-latin-300-normal.woff2'
const closingSigns = '，。！？；：、”’》）…—'

/** Spreads an essay, its title in the first line, over as many sheets as it takes. */
export function writeSheets(essay: string, language: EssayLanguage): Sheet[] {
  const isChinese = language === 'Chinese'
  const [title, ...paragraphs] = essay.split('\n').filter(Boolean)
  const rowLength = isChinese ? columns : lettersPerRow
  // repeat drops the fraction: a Chinese title of 7 characters gets 6 cells in front, not 6.5. A
  // title two or more characters longer than a row makes the count negative and throws.
  const rows = [
    ' '.repeat((rowLength - title.length) / 2) + title,
    ...paragraphs.flatMap((paragraph) =>
      isChinese ? breakCharacters(`  ${paragraph}`) : breakWords(`    ${paragraph}`),
    ),
  ]
  return Array.from({ length: Math.ceil(rows.length / rowsPerSheet) }, (_, sheet) => ({
    language,
    rows: rows.slice(sheet * rowsPerSheet, (sheet + 1) * rowsPerSheet),
  }))
}

function breakCharacters(paragraph: string): string[] {
  const rows = ['']
  for (const character of paragraph) {
    // After 20 characters a comma still joins the row as the 21st, in the margin; the next
    // character that isn't a closing sign opens a new row.
    const isFull = rows.at(-1)!.length >= columns && !closingSigns.includes(character)
    if (isFull) rows.push('')
    rows[rows.length - 1] += character
  }
  return rows
}

function breakWords(paragraph: string): string[] {
  const rows = ['']
  // Splits after a space that follows something else, so the indent stays with the first word and
  // words keep their own space.
  for (const word of paragraph.split(/(?<=\S )/)) {
    // The space at the end doesn't count: 47 characters and “house ” make 52 and fit.
    if (rows.at(-1)!.length + word.trimEnd().length > lettersPerRow) rows.push('')
    rows[rows.length - 1] += word
  }
  return rows
}

/** The sheet as a teacher photographs it. */
export async function drawSheet({ language, rows }: Sheet): Promise<Buffer> {
  const { createCanvas, GlobalFonts } = await import('@napi-rs/canvas')
  if (!GlobalFonts.has(handwriting)) {
    GlobalFonts.registerFromPath(fileURLToPath(import.meta.resolve(fontFile)), handwriting)
  }
  const canvas = createCanvas(paper.width, paper.height)
  const context = canvas.getContext('2d')
  // Comes before the rotation, so that the background fills the canvas to its corners. Grid and
  // text come after it and tilt together.
  drawPaper(context)
  context.rotate(randomBetween(-0.008, 0.008))
  if (language === 'Chinese') drawCells(context)
  else drawLines(context)

  // Set after the lines, because drawLines leaves its own fillStyle behind.
  context.fillStyle = '#262c40'
  context.font = `${language === 'Chinese' ? 43 : 40}px "${handwriting}"`
  rows.forEach((row, index) => {
    // The first row stands at 150 + 76 - 24 = 202, ten above its line at 212.
    const baseline = paper.top + (index + 1) * rowHeight - 24
    let x = paper.side
    // Chinese characters have a cell each; English words follow one another.
    for (const piece of language === 'Chinese' ? row : row.split(/(?<= )/)) {
      write(context, piece, x + (language === 'Chinese' ? 4 : 0), baseline)
      // x leaves out the random shifts of write, so they don't add up along a row.
      x += language === 'Chinese' ? cell : context.measureText(piece).width
    }
  })
  return canvas.encode('jpeg', 80)
}

/** No two characters of a pupil stand quite alike. */
function write(context: SKRSContext2D, piece: string, x: number, baseline: number) {
  context.save()
  // Moving the origin first makes the piece turn about its own start, not about the corner of the
  // sheet.
  context.translate(x + randomBetween(-2, 2), baseline + randomBetween(-3, 3))
  context.rotate(randomBetween(-0.03, 0.03))
  context.fillText(piece, 0, 0)
  context.restore()
}

function drawPaper(context: SKRSContext2D) {
  const light = context.createLinearGradient(0, 0, paper.width, paper.height)
  light.addColorStop(0, '#fbf9f3')
  light.addColorStop(0.6, '#f3f0e7')
  light.addColorStop(1, '#dcd7ca')
  context.fillStyle = light
  context.fillRect(0, 0, paper.width, paper.height)
}

function drawCells(context: SKRSContext2D) {
  context.strokeStyle = '#8fbf9f'
  for (let row = 0; row < rowsPerSheet; row++) {
    const top = paper.top + row * rowHeight + 12
    for (let column = 0; column < columns; column++) {
      context.strokeRect(paper.side + column * cell, top, cell, rowHeight - 18)
    }
  }
}

function drawLines(context: SKRSContext2D) {
  context.fillStyle = '#a9bddb'
  for (let row = 1; row <= rowsPerSheet; row++) {
    context.fillRect(paper.side, paper.top + row * rowHeight - 14, paper.width - 2 * paper.side, 2)
  }
}

const randomBetween = (least: number, most: number) => least + Math.random() * (most - least)
