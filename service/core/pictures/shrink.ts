/*
 * Decodes a picture, scales it down to the given width and encodes it as JPEG; a narrower one
 * keeps its size.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas'

/** A thumbnail. */
export async function shrink(bytes: Uint8Array, width: number): Promise<Buffer> {
  const picture = await loadImage(bytes)
  const scale = Math.min(1, width / picture.width)
  const canvas = createCanvas(Math.ceil(picture.width * scale), Math.ceil(picture.height * scale))
  canvas.getContext('2d').drawImage(picture, 0, 0, canvas.width, canvas.height)
  return canvas.encode('jpeg', 80)
}
