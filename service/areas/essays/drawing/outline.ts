import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas'
import type { WritingIdea } from '@/api/essays/essayResult'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'

const width = 1080
const margin = 48
const padding = 32
const gap = 28
/** Room for the numbers beside the cards. */
const numbers = 96

const looks = {
  center: { size: 40, weight: 700, height: 60, ink: 'white' },
  title: { size: 36, weight: 700, height: 58, ink: '#14533c' },
  point: { size: 32, weight: 500, height: 48, ink: '#23304a' },
  suggestion: { size: 28, weight: 500, height: 46, ink: '#a15c00' },
} as const

interface Card {
  left: number
  rows: Array<{ text: string; look: keyof typeof looks }>
  height: number
}

/** The outline of an essay as a picture: what it is about, then a card for each part. */
export async function drawOutline({ center, sections }: WritingIdea): Promise<Buffer> {
  const cards = [
    layCard(margin, [[center, 'center']]),
    ...sections.map(({ title = '', points, suggestion }) =>
      layCard(margin + numbers, [
        [title, 'title'],
        ...(points ?? []).map((point) => [`· ${point}`, 'point'] as const),
        [suggestion ? `建议：${suggestion}` : '', 'suggestion'],
      ]),
    ),
  ]
  const height = cards.reduce((sum, card) => sum + card.height + gap, 2 * margin - gap)
  const canvas = createCanvas(width, height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = '#eef6f2'
  pen.fillRect(0, 0, width, height)
  pen.textBaseline = 'middle'

  let y = margin
  cards.forEach((card, index) => {
    if (index) drawNumber(pen, index, y, index < cards.length - 1 ? card.height + gap : 0)
    drawCard(pen, card, y, index ? 'white' : '#1f8a64')
    y += card.height + gap
  })
  return canvas.encode('png')
}

function layCard(left: number, texts: Array<readonly [string, keyof typeof looks]>): Card {
  const pen = createCanvas(1, 1).getContext('2d')
  const rows = texts.flatMap(([text, look]) => {
    if (!text) return []
    pen.font = fontOf(look)
    const room = width - margin - left - 2 * padding
    return wrapText(pen, text, room).map((row) => ({ text: row, look }))
  })
  const height = rows.reduce((sum, { look }) => sum + looks[look].height, 2 * padding)
  return { left, rows, height }
}

function drawCard(pen: SKRSContext2D, { left, rows, height }: Card, top: number, colour: string) {
  pen.fillStyle = colour
  pen.beginPath()
  pen.roundRect(left, top, width - margin - left, height, 24)
  pen.fill()
  pen.textAlign = 'left'
  let y = top + padding
  for (const { text, look } of rows) {
    pen.font = fontOf(look)
    pen.fillStyle = looks[look].ink
    pen.fillText(text, left + padding, y + looks[look].height / 2)
    y += looks[look].height
  }
}

/** Its line leads down to the next number. */
function drawNumber(pen: SKRSContext2D, number: number, top: number, length: number) {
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

const fontOf = (look: keyof typeof looks) => `${looks[look].size}px "${kai(looks[look].weight)}"`
