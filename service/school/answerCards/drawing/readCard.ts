import { createCanvas, loadImage, type Canvas } from '@napi-rs/canvas'
import { findQrCode, type Point } from '@service/core/pictures/qrCode'
import { card, contentOf, questionBox, type CardContent } from './layout'

export interface ReadCard extends CardContent {
  /** How far the photo is turned: 90 when the card's top is on the right. */
  orientationAngle: 0 | 90 | 180 | 270
  /** A part of the card lies outside the photo. */
  isIncomplete: boolean
  /** Places of questions that lie outside the photo, or partly so. */
  unseen: number[]
  partlySeen: number[]
  /** The photo with the card upright. */
  upright: Buffer
}

/** Enough for the code on a card that fills half of the photo. */
const longestSide = 2000

/** The test card on a photo; nothing when there is none, or when its code can't be read. */
export async function readCard(photo: Uint8Array): Promise<ReadCard | undefined> {
  const picture = await shrunk(photo).catch(() => undefined)
  const code = picture && (await findQrCode(picture))
  const content = code && contentOf(code.text)
  if (!content) return undefined

  const [topLeft, topRight] = code.corners
  const angle = Math.atan2(topRight.y - topLeft.y, topRight.x - topLeft.x)
  const quarters = (Math.round(angle / (Math.PI / 2)) + 4) % 4
  const locate = locator(code.corners)
  const isSeen = (x: number, y: number) => {
    const point = locate(x, y)
    return point.x >= 0 && point.y >= 0 && point.x <= picture.width && point.y <= picture.height
  }
  const places = content.answers.map((_, index) => {
    const { left, top, width, height } = questionBox(index, content.answers.length)
    const [right, bottom] = [left + width - 60, top + height]
    const corners = [
      isSeen(left, top),
      isSeen(right, top),
      isSeen(left, bottom),
      isSeen(right, bottom),
    ]
    return corners.filter(Boolean).length
  })
  const marks = [card.margin, card.width - card.margin].flatMap((x) =>
    [card.margin, card.height - card.margin].map((y) => isSeen(x, y)),
  )
  const withCount = (test: (seen: number) => boolean) =>
    places.flatMap((seen, index) => (test(seen) ? [index] : []))

  return {
    ...content,
    orientationAngle: (quarters * 90) as ReadCard['orientationAngle'],
    isIncomplete: marks.includes(false),
    unseen: withCount((seen) => seen === 0),
    partlySeen: withCount((seen) => seen > 0 && seen < 4),
    upright: await turnedBack(picture, quarters).encode('jpeg', 80),
  }
}

/** Where a place on the card is on the photo, as seen from its code. */
function locator([origin, right, , below]: Point[]) {
  const { left, top, size } = card.code
  return (x: number, y: number): Point => {
    const [across, down] = [(x - left) / size, (y - top) / size]
    return {
      x: origin.x + across * (right.x - origin.x) + down * (below.x - origin.x),
      y: origin.y + across * (right.y - origin.y) + down * (below.y - origin.y),
    }
  }
}

async function shrunk(photo: Uint8Array): Promise<Canvas> {
  const picture = await loadImage(photo)
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height))
  const canvas = createCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale))
  canvas.getContext('2d').drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas
}

function turnedBack(picture: Canvas, quarters: number): Canvas {
  const { width, height } = picture
  const canvas = quarters % 2 ? createCanvas(height, width) : createCanvas(width, height)
  const pen = canvas.getContext('2d')
  pen.translate(canvas.width / 2, canvas.height / 2)
  pen.rotate((-quarters * Math.PI) / 2)
  pen.drawImage(picture, -width / 2, -height / 2)
  return canvas
}
