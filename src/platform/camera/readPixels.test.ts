/*
 * Reads pixels from a striped frame through a canvas that ignores the source part, as Safari does.
 * The right colours appear only if `readPixels` crops by moving the frame on the canvas.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it, vi } from 'vitest'
import { readPixels } from './readPixels'

/** Like Safari's: asked for a part of a camera's frame, it draws all of it. */
function safariCanvas(width: number, height: number) {
  const canvas = createCanvas(width, height)
  const context = canvas.getContext('2d')
  const draw = context.drawImage.bind(context) as (image: unknown, ...place: number[]) => void
  // Of eight numbers, part and then place, only the place is left; the two of a plain offset pass
  // unchanged.
  const drawImage = (image: unknown, ...place: number[]) => draw(image, ...place.slice(-4))
  return Object.assign(canvas, { getContext: () => Object.assign(context, { drawImage }) })
}

it('reads only what the preview shows of a frame', () => {
  // Stubbed before the first call, because `readPixels` keeps its canvas.
  vi.stubGlobal('OffscreenCanvas', safariCanvas)
  const frame = createCanvas(90, 40)
  const picture = frame.getContext('2d')
  for (const [index, colour] of ['#f00', '#0f0', '#00f'].entries()) {
    picture.fillStyle = colour
    picture.fillRect(index * 30, 0, 30, 40)
  }
  const image = frame as unknown as ImageBitmap
  const coloursOf = (left: number, width: number) => {
    const clip = { left, top: 10, width, height: 20 }
    // Half size: a clip of 30 by 20 becomes 15 by 10, whose outermost pixels are 0 and 14.
    const { data } = readPixels({ image, clip }, width / 2, 10)
    return [0, width / 2 - 1].map((x) => [...data.slice(x * 4, x * 4 + 3)])
  }
  expect(coloursOf(30, 30)).toEqual([
    [0, 255, 0],
    [0, 255, 0],
  ])
  expect(coloursOf(30, 60)).toEqual([
    [0, 255, 0],
    [0, 0, 255],
  ])
})
