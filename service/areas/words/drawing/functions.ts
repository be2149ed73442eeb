import { createCanvas, loadImage, type SKRSContext2D } from '@napi-rs/canvas'
import type { WordVerdict } from '@/api/words/wordResults'
import { kai } from '@service/core/pictures/fonts'
import { placeMark, placeWords, type PictureSize } from './places'

const page = { width: 1240, height: 1500 }
const red = '#d23b2e'

/** A sample photo of a pupil's sheet. `written` has what the pupil wrote for each word. */
export async function drawSheet(title: string, words: string[], written: string[]) {
  const canvas = createCanvas(page.width, page.height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = '#f7f4ea'
  pen.fillRect(0, 0, page.width, page.height)
  pen.textBaseline = 'middle'
  pen.fillStyle = '#23304a'
  pen.textAlign = 'center'
  pen.font = `54px "${kai(700)}"`
  pen.fillText(title, page.width / 2, page.height * 0.07, page.width * 0.8)

  pen.textAlign = 'left'
  pen.strokeStyle = '#a9c4dd'
  pen.lineWidth = 2
  for (const [index, { left, top, width, height }] of placeWords(words, page).entries()) {
    pen.strokeRect(left, top + height, width, 0)
    pen.font = `${Math.round(height * 0.62)}px "${kai()}"`
    pen.fillText(written[index], left + 8, top + height / 2, width * 0.78)
  }
  return canvas.encode('jpeg', 85)
}

/** Draws a tick or a cross at each word of a page, and the correct answer where it is needed. */
export async function drawMarks(
  bytes: Buffer,
  words: Array<{ word: string; verdict?: WordVerdict }>,
) {
  const image = await loadImage(bytes)
  const canvas = createCanvas(image.width, image.height)
  const pen = canvas.getContext('2d')
  pen.drawImage(image, 0, 0)
  pen.strokeStyle = red
  pen.fillStyle = red
  pen.lineCap = 'round'
  pen.lineJoin = 'round'

  pen.textAlign = 'right'
  pen.textBaseline = 'top'
  pen.font = `${Math.round(image.width * 0.026)}px "${kai()}"`
  pen.fillText('示例批改，与照片无关', image.width * 0.97, image.width * 0.02)

  pen.textAlign = 'left'
  const places = placeWords(
    words.map(({ word }) => word),
    image,
  )
  for (const [index, { word, verdict }] of words.entries()) {
    const place = places[index]
    const mark = placeMark(place)
    pen.lineWidth = Math.max(3, mark.height * 0.1)
    if (verdict) drawLines(pen, mark, verdict === 1 ? tick : cross)
    if (verdict === 1) continue
    pen.font = `${Math.round(place.height * 0.42)}px "${kai()}"`
    pen.fillText(word, place.left + 8, place.top + place.height * 1.06, place.width)
  }
  return canvas.encode('jpeg', 85)
}

type Line = Array<[x: number, y: number]>

const tick: Line[] = [
  [
    [0.08, 0.55],
    [0.36, 0.85],
    [0.95, 0.12],
  ],
]
const cross: Line[] = [
  [
    [0.12, 0.12],
    [0.88, 0.88],
  ],
  [
    [0.88, 0.12],
    [0.12, 0.88],
  ],
]

function drawLines(pen: SKRSContext2D, mark: ReturnType<typeof placeMark>, lines: Line[]) {
  for (const line of lines) {
    pen.beginPath()
    for (const [x, y] of line) pen.lineTo(mark.left + x * mark.width, mark.top + y * mark.height)
    pen.stroke()
  }
}

export async function sizeOf(bytes: Buffer): Promise<PictureSize> {
  const { width, height } = await loadImage(bytes)
  return { width, height }
}
