import { createCanvas, loadImage } from '@napi-rs/canvas'

/** Sharp in print, yet small enough to send a file of thirty photographed pages. */
const longestSide = 1600

/** Converts a picture to a JPEG of limited size; undefined when it can't be decoded. */
export async function preparePicture(bytes: Buffer) {
  const image = await loadImage(bytes).catch(() => undefined)
  if (!image) return undefined
  const scale = Math.min(1, longestSide / Math.max(image.width, image.height))
  const canvas = createCanvas(Math.ceil(image.width * scale), Math.ceil(image.height * scale))
  const context = canvas.getContext('2d')
  // JPEG has no transparency: those pixels would turn black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return { bytes: await canvas.encode('jpeg', 82), width: canvas.width, height: canvas.height }
}

export const missingPicture = '（图片无法显示）'
