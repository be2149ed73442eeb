import type { PictureBox } from '@/api/words/wordResults'

export interface Point {
  x: number
  y: number
}

/** A point p of the sheet is displayed at `scale` × p + (x, y) from the sheet's own place. */
export interface Zoom extends Point {
  scale: number
}

/** All in pixels of the screen, measured from the sheet's own place. */
export interface Frame {
  /** Of the sheet at its normal size. */
  width: number
  length: number
  /** The part of the page that is on the screen. */
  top: number
  height: number
}

const maxScale = 4
export const normalSize: Readonly<Zoom> = { scale: 1, x: 0, y: 0 }

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))

const boundX = (x: number, scale: number, { width }: Frame) => clamp(x, width * (1 - scale), 0)

/** The point of the sheet that is displayed here. */
export const pointAt = ({ scale, x, y }: Zoom, at: Point): Point => ({
  x: (at.x - x) / scale,
  y: (at.y - y) / scale,
})

/** `grip` is the point of the sheet that the finger was put on, and stays under. */
export const drag = ({ scale }: Zoom, grip: Point, finger: Point, frame: Frame): Zoom => ({
  scale,
  x: boundX(finger.x - grip.x * scale, scale, frame),
  // A finger may pull the sheet's end up from behind the panel.
  y: finger.y - grip.y * scale,
})

/** `grip` is the point that was between the fingers; they are now so many times farther apart. */
export function pinch(zoom: Zoom, grip: Point, middle: Point, times: number, frame: Frame): Zoom {
  const scale = clamp(zoom.scale * times, 1, maxScale)
  const { top, height, length } = frame
  return {
    scale,
    x: boundX(middle.x - grip.x * scale, scale, frame),
    y: clamp(middle.y - grip.y * scale, Math.min(top, top + height - length * scale), top),
  }
}

/** The distance of a chosen word from the top of the screen, and the least from its sides. */
export const wordDistance = { top: 100, side: 16 }

/** Brings a word of the enlarged sheet onto the screen. */
export function showBox({ scale, x }: Zoom, box: PictureBox, frame: Frame): Zoom {
  const { top, side } = wordDistance
  const rightmost = frame.width - side - (box.left + box.width) * scale
  const nearest = Math.max(side - box.left * scale, Math.min(x, rightmost))
  return {
    scale,
    x: boundX(nearest, scale, frame),
    y: Math.min(frame.top, frame.top + top - box.top * scale),
  }
}
