/*
 * Puts a teacher's marks on a page and returns a JPEG. The page is scaled to a fixed width, with a
 * column to its right for score, caution and notes and a strip below for the comment. All texts
 * are wrapped and placed with a throwaway context first, because they decide how high the canvas
 * must be; only then is anything painted.
 */
import { createCanvas, loadImage, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import { wrapText } from '@service/core/pictures/wrapText'

export interface Remarks {
  /** Margin notes: their vertical position from 0 to 1, and their text. */
  notes: Array<{ place: number; text: string }>
  /** In large letters above the notes. */
  score?: string
  /** Below the score: what the teacher must know about this grading. */
  caution?: string
  /** Below the page. */
  comment?: string
}

const page = { width: 1240, aside: 540, margin: 36 }
const look = {
  note: { size: 40, line: 54 },
  score: { size: 100, line: 150 },
  caution: { size: 46, line: 62 },
  comment: { size: 46, line: 66 },
}
const red = '#d23b2e'

/** Draws the score, the notes and the comment on a page, in red. */
export async function drawRemarks(bytes: Buffer, { notes, score, caution, comment }: Remarks) {
  const image = await loadImage(bytes)
  const height = (image.height / image.width) * page.width
  const pen = createCanvas(1, 1).getContext('2d')
  // Lines must later be written in the same `kind` they were wrapped in, or they no longer fit. A
  // note gets 540 - 72 = 468 pixels.
  const lay = (text: string, kind: keyof typeof look, width: number) => {
    setFont(pen, kind)
    return wrapText(pen, text, width - 2 * page.margin)
  }

  const scoreEnd = score ? look.score.line : page.margin / 2
  const cautions = caution ? lay(caution, 'caution', page.aside) : []
  // `free` is the first height at which the next note may start. On a page 1754 high, a one-line
  // note at 0.1 starts at 175.4 and leaves `free` at 265.4; a note at 0.11 would want 192.9 and
  // moves down to 265.4. Notes are placed in the order given.
  let free = scoreEnd + cautions.length * look.caution.line + page.margin
  const placed = notes.map(({ place, text }) => {
    const lines = lay(text, 'note', page.aside)
    const y = Math.max(free, place * height)
    free = y + lines.length * look.note.line + page.margin
    return { y, lines }
  })
  const width = page.width + page.aside
  const below = comment ? lay(`总评：${comment}`, 'comment', width) : []
  // Many notes can reach below the page; the comment then starts under them.
  const bottom = Math.max(height, free)
  const room = below.length ? below.length * look.comment.line + 2 * page.margin : 0
  const canvas = createCanvas(width, bottom + room)
  const context = canvas.getContext('2d')
  // JPEG knows no transparency, so the areas beside and below the page need a ground.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, page.width, height)
  context.fillStyle = red
  context.textBaseline = 'middle'

  // `y` is the top of the block. The half line puts each text in the middle of its row, to match
  // the 'middle' baseline.
  const write = (lines: string[], kind: keyof typeof look, x: number, y: number) => {
    setFont(context, kind)
    lines.forEach((line, index) => context.fillText(line, x, y + (index + 0.5) * look[kind].line))
  }
  if (score) write([score], 'score', page.width + page.margin, page.margin / 2)
  write(cautions, 'caution', page.width + page.margin, scoreEnd)
  for (const { y, lines } of placed) {
    // The bar beside a note stops 6 pixels short at both ends, so bars of neighbouring notes stay
    // apart.
    context.fillRect(page.width + 14, y + 6, 4, lines.length * look.note.line - 12)
    write(lines, 'note', page.width + page.margin, y)
  }
  write(below, 'comment', page.margin, bottom + page.margin)
  return canvas.encode('jpeg', 85)
}

function setFont(pen: SKRSContext2D, kind: keyof typeof look) {
  pen.font = `${look[kind].size}px "${kai()}"`
}
