/*
 * Checks that a crop frame turns with its picture and back again, and that it stays within the
 * edge when it is moved or resized.
 */
import { expect, it } from 'vitest'
import { clampFrame, rotateFrame, type Frame } from './cropFrame'

const frame = (x: number, y: number, width: number, height: number): Frame => ({
  x,
  y,
  width,
  height,
})
/** A quarter of the picture's width, in its top left corner. */
const corner = frame(0, 0, 0.25, 0.5)

it.each([
  [90, frame(0.5, 0, 0.5, 0.25)],
  [180, frame(0.75, 0.5, 0.25, 0.5)],
  [-90, frame(0, 0.75, 0.5, 0.25)],
  [360, corner],
])('follows the picture when it is turned by %i degrees', (degrees, turned) => {
  expect(rotateFrame(corner, degrees)).toEqual(turned)
  expect(rotateFrame(turned, -degrees)).toEqual(corner)
})

// Pulled larger, the left side stops at 10 instead of -20 while the right one stays at 70, so the
// width is 60. The bottom stops at 110, which leaves a height of 80.
it.each([
  ['a moved frame whole', frame(-20, 30, 50, 50), true, frame(10, 30, 50, 50)],
  [
    'one that is pulled larger up to the edge',
    frame(-20, 30, 90, 200),
    false,
    frame(10, 30, 60, 80),
  ],
])('keeps %s within the picture', (_, wanted, isMoved, kept) => {
  expect(clampFrame(wanted, frame(10, 10, 100, 100), isMoved)).toEqual(kept)
})
