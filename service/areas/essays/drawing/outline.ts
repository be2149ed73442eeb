/*
 * Draws the outline as a PNG of fixed width whose height follows from the text. Each card is laid
 * out first: its texts are wrapped and its height summed, because the canvas can't be created
 * before the total is known. Then the cards are painted from top to bottom, a section's number and
 * connecting line before the card itself. Measuring and painting share textStyles and fontOf, so a
 * change to one of them moves both alike.
 */
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas'
import type { WritingIdea } from '@/api/essays/essayResult'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'

const width = 1080
const margin = 48
const padding = 32
const gap = 28
/** The width of the number column beside the cards. */
const numberWidth = 96

/**
 * `size` is the font size and `height` the space a row takes. layOutCard adds up these heights and
 * drawCard steps down by them, so text stays inside its card.
 */
const textStyles = {
  center: { size: 40, weight: 700, height: 60, ink: 'white' },
  title: { size: 36, weight: 700, height: 58, ink: '#14533c' },
  point: { size: 32, weight: 500, height: 48, ink: '#23304a' },
  suggestion: { size: 28, weight: 500, height: 46, ink: '#a15c00' },
} as const

interface Card {
  left: number
  rows: Array<{ text: string; style: keyof typeof textStyles }>
  height: number
}

/** Draws an essay's outline: its theme, then a card for each section. */
export async function drawOutline({ center, sections }: WritingIdea): Promise<Buffer> {
  // The theme has to stay at index 0: the index of every later card doubles as its section number.
  const cards = [
    layOutCard(margin, [[center, 'center']]),
    ...sections.map(({ title = '', points, suggestion }) =>
      layOutCard(margin + numberWidth, [
        [title, 'title'],
        ...(points ?? []).map((point) => [`· ${point}`, 'point'] as const),
        [suggestion ? `建议：${suggestion}` : '', 'suggestion'],
      ]),
    ),
  ]
  // Every card adds a gap, also the last, so one gap is taken off at the start. Cards of 124 and
  // 200 give 68 + 152 + 228 = 448, which is 48 + 124 + 28 + 200 + 48.
  const height = cards.reduce((sum, card) => sum + card.height + gap, 2 * margin - gap)
  const canvas = createCanvas(width, height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = '#eef6f2'
  pen.fillRect(0, 0, width, height)
  pen.textBaseline = 'middle'

  let y = margin
  cards.forEach((card, index) => {
    // The line is as long as the step to the next card, so it ends at the centre of the next
    // number. The last card has none.
    if (index) drawNumber(pen, index, y, index < cards.length - 1 ? card.height + gap : 0)
    drawCard(pen, card, y, index ? 'white' : '#1f8a64')
    y += card.height + gap
  })
  return canvas.encode('png')
}

function layOutCard(left: number, texts: Array<readonly [string, keyof typeof textStyles]>): Card {
  const pen = createCanvas(1, 1).getContext('2d')
  const rows = texts.flatMap(([text, style]) => {
    // A missing title or suggestion takes no row and no height.
    if (!text) return []
    pen.font = fontOf(style)
    // Leaves 920 for the theme and 824 for a section, whose card starts at 144 instead of 48.
    const room = width - margin - left - 2 * padding
    return wrapText(pen, text, room).map((row) => ({ text: row, style }))
  })
  const height = rows.reduce((sum, { style }) => sum + textStyles[style].height, 2 * padding)
  return { left, rows, height }
}

function drawCard(pen: SKRSContext2D, { left, rows, height }: Card, top: number, colour: string) {
  pen.fillStyle = colour
  pen.beginPath()
  pen.roundRect(left, top, width - margin - left, height, 24)
  pen.fill()
  // Needed for each card, since drawNumber leaves the alignment on 'center'.
  pen.textAlign = 'left'
  let y = top + padding
  for (const { text, style } of rows) {
    pen.font = fontOf(style)
    pen.fillStyle = textStyles[style].ink
    pen.fillText(text, left + padding, y + textStyles[style].height / 2)
    y += textStyles[style].height
  }
}

/** Draws a card's number and the line down to the next one. */
function drawNumber(pen: SKRSContext2D, number: number, top: number, length: number) {
  // The circle spans 50 to 110 and so stays clear of the cards. It is painted after the line and
  // covers its start.
  const [x, y] = [margin + 32, top + 60]
  pen.fillStyle = '#9fd0bb'
  pen.fillRect(x - 2, y, 4, length)
  pen.fillStyle = '#1f8a64'
  pen.beginPath()
  pen.arc(x, y, 30, 0, 2 * Math.PI)
  pen.fill()
  pen.fillStyle = 'white'
  pen.textAlign = 'center'
  pen.font = fontOf('title')
  pen.fillText(String(number), x, y)
}

const fontOf = (style: keyof typeof textStyles) =>
  `${textStyles[style].size}px "${kai(textStyles[style].weight)}"`
