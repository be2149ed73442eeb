/*
 * Draws in red on photos and returns them as JPEG. Each exported photo function opens its bytes on
 * a new canvas of the photo's size, draws with the prepared pen and encodes the result. Mark
 * shapes are stored as fractions of a box, so one table serves every size.
 */
import { createCanvas, loadImage, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

const red = '#d23b2e'

/** A photo to write on in red. */
async function openPhoto(bytes: Buffer) {
  const photo = await loadImage(bytes)
  const canvas = createCanvas(photo.width, photo.height)
  const pen = canvas.getContext('2d')
  pen.drawImage(photo, 0, 0)
  pen.strokeStyle = red
  pen.fillStyle = red
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  return { canvas, pen, photo }
}

/** Writes on a photo, with a note that nothing was really graded. */
export async function writeOn(
  bytes: Buffer,
  write: (pen: SKRSContext2D, photo: { width: number; height: number }) => void,
): Promise<Buffer> {
  const { canvas, pen, photo } = await openPhoto(bytes)
  pen.textAlign = 'right'
  pen.textBaseline = 'top'
  pen.font = `${Math.round(photo.width * 0.026)}px "${kai()}"`
  pen.fillText('示例批改，与照片无关', photo.width * 0.97, photo.width * 0.02)

  // The note needed right alignment; `write` starts from left, but inherits the note's font and
  // top baseline.
  pen.textAlign = 'left'
  write(pen, photo)
  return canvas.encode('jpeg', 85)
}

/** Ticks a photo at some points, each from 0 to 1 across and down. */
export async function tick(bytes: Buffer, points: Array<{ x: number; y: number }>) {
  const { canvas, pen, photo } = await openPhoto(bytes)
  const size = photo.width * 0.1
  for (const { x, y } of points) {
    // A point is the centre of its tick: on a photo of 1000 by 800, (0.5, 0.5) gives left 450 and
    // top 350.
    const [left, top] = [x * photo.width - size / 2, y * photo.height - size / 2]
    drawMark(pen, 'right', { left, top, width: size, height: size })
  }
  return canvas.encode('jpeg', 85)
}

type Line = Array<[x: number, y: number]>

const tickLine: Line = [
  [0.08, 0.55],
  [0.36, 0.85],
  [0.95, 0.12],
]

const marks = {
  right: [tickLine],
  /** A tick with a stroke through it. */
  half: [
    tickLine,
    [
      [0.5, 0.2],
      [0.9, 0.62],
    ],
  ],
  wrong: [
    [
      [0.12, 0.12],
      [0.88, 0.88],
    ],
    [
      [0.88, 0.12],
      [0.12, 0.88],
    ],
  ],
} satisfies Record<string, Line[]>

/**
 * Colour and line ends come from the caller's pen; only the line width is set here, and it stays
 * changed afterwards.
 */
export function drawMark(pen: SKRSContext2D, mark: keyof typeof marks, box: Box) {
  pen.lineWidth = Math.max(3, box.height * 0.1)
  for (const line of marks[mark]) {
    pen.beginPath()
    // On a new path the first `lineTo` only sets the start, so separate strokes aren't joined.
    for (const [x, y] of line) pen.lineTo(box.left + x * box.width, box.top + y * box.height)
    pen.stroke()
  }
}
