import { createCanvas, loadImage } from '@napi-rs/canvas'

/** Sharp on paper, and thirty photographed pages still make a file that can be sent. */
const longestSide = 1600

/** A picture as documents take it: a JPEG of reasonable size. None when it can't be read. */
export async function preparePicture(bytes: Buffer) {
  const image = await loadImage(bytes).catch(() => undefined)
  if (!image) return undefined
  const scale = Math.min(1, longestSide / Math.max(image.width, image.height))
  const canvas = createCanvas(Math.ceil(image.width * scale), Math.ceil(image.height * scale))
  const context = canvas.getContext('2d')
  // What is transparent would turn black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return { bytes: await canvas.encode('jpeg', 82), width: canvas.width, height: canvas.height }
}

export const missingPicture = '（图片无法显示）'
