/*
 * Checks the arithmetic of dragging, pinching and bringing a word into view, without any elements
 * or touch events. Each gesture starts from a grip taken with `pointAt`, as the real one does, and
 * the result must keep that grip under the fingers unless a bound prevents it.
 */
import { expect, it } from 'vitest'
import { drag, pinch, pointAt, showBox, type Frame, type Point, type Zoom } from './zoom'

/** A sheet of three screens, whose second is on the screen after `top` pixels of scrolling. */
const frame = (top = 0): Frame => ({ width: 360, length: 1800, top, height: 600 })
const zoom = (scale: number, x = 0, y = 0): Zoom => ({ scale, x, y })
const at = (x: number, y: number): Point => ({ x, y })

// The grip is ((180 + 100) / 2, (300 + 100) / 2) = (140, 200), so a finger at (150, 340) gives 150
// - 280 = -130 and 340 - 400 = -60. At scale 2, x stays between -360 and 0; y has no bound here.
it.each<[string, Zoom, Point, Zoom]>([
  ['follows the finger', zoom(2, -100, -100), at(-30, 40), zoom(2, -130, -60)],
  ['stops at the left edge', zoom(2, -100, -100), at(200, 0), zoom(2, 0, -100)],
  ['stops at the right edge', zoom(2, -100, -100), at(-400, 0), zoom(2, -360, -100)],
  ['goes on past the top', zoom(2, -100, -100), at(0, 300), zoom(2, -100, 200)],
])('a finger on an enlarged sheet: %s', (_, before, moved, after) => {
  const start = at(180, 300)
  const finger = at(start.x + moved.x, start.y + moved.y)
  expect(drag(before, pointAt(before, start), finger, frame())).toEqual(after)
})

// In the last row the grip is at y 1750, which would give 300 - 3150 = -2850 at scale 1.8. The
// sheet's end would then rise above the bottom of the screen, so y stops at 600 - 3240 = -2640.
it.each<[string, Zoom, number, Frame, Zoom]>([
  ['enlarges around the fingers', zoom(1), 2, frame(), zoom(2, -180, -300)],
  ['the same on a scrolled page', zoom(1), 2, frame(200), zoom(2, -180, -300)],
  ['enlarges at most four times', zoom(2, -180, -300), 5, frame(), zoom(4, -540, -900)],
  ['ends at the normal size', zoom(2, -180, -300), 0.1, frame(), zoom(1)],
  ['leaves the page so much to scroll', zoom(2, -180, -900), 0.1, frame(), zoom(1, 0, -300)],
  ['shows nothing above the sheet', zoom(2, 0, 200), 0.9, frame(), zoom(1.8, 0, 0)],
  ['shows nothing below it', zoom(2, 0, -3200), 0.9, frame(), zoom(1.8, 0, 600 - 1.8 * 1800)],
])('two fingers: %s', (_, before, times, view, after) => {
  const middle = at(180, 300)
  const result = pinch(before, pointAt(before, middle), middle, times, view)
  expect(result.scale).toBeCloseTo(after.scale)
  expect(result.x).toBeCloseTo(after.x)
  expect(result.y).toBeCloseTo(after.y)
})

// At scale 3 neither bound applies; at a bound the grip would slip.
it('keeps the point between the fingers under them while they move', () => {
  const grip = pointAt(zoom(2, -180, -600), at(180, 300))
  const middle = at(150, 260)
  expect(pointAt(pinch(zoom(2, -180, -600), grip, middle, 1.5, frame()), middle)).toEqual(grip)
})

// From the right, 360 - 16 - (300 + 40) × 2 = -336 leaves the word 16 from the edge.
it.each([
  ['below the top of the screen', zoom(2, -100, 0), 100, 500, frame(), zoom(2, -100, -900)],
  ['from the right', zoom(2, 0, 0), 300, 500, frame(), zoom(2, -336, -900)],
  ['from the left', zoom(2, -360, 0), 20, 500, frame(), zoom(2, -24, -900)],
  ['on a scrolled page', zoom(2, -100, 0), 100, 500, frame(400), zoom(2, -100, -500)],
  ['without a gap above the sheet', zoom(2, -100, 0), 100, 20, frame(), zoom(2, -100, 0)],
])('brings a word onto the screen: %s', (_, before, left, top, view, after) => {
  expect(showBox(before, { left, top, width: 40, height: 30 }, view)).toEqual(after)
})
