/*
 * Checks the limits of pinching and the timed way back to no zoom.
 */
import { expect, it } from 'vitest'
import { withDefaultConfig } from './chartConfig'
import { noZoom, pinch, resettingZoom } from './zoom'

const { zoomConfig } = withDefaultConfig({})

// In the last case the offset shrinks with the scale to -225, then the limit at scale 2 makes it
// -150.
it.each([
  [noZoom, 20, { scale: 10, offsetX: 0 }],
  [{ scale: 2, offsetX: 100 }, 0.1, noZoom],
  [{ scale: 2, offsetX: 100 }, 1.5, { scale: 3, offsetX: 150 }],
  [{ scale: 4, offsetX: -450 }, 0.5, { scale: 2, offsetX: -150 }],
])('zooms %j by %d within a plot of 300 pixels', (zoom, ratio, expected) => {
  const { scale, offsetX } = pinch(zoom, ratio, zoomConfig, 300)
  // Adding 0 turns -0 into 0, which `toEqual` tells apart.
  expect({ scale, offsetX: offsetX + 0 }).toEqual(expected)
})

it('goes back to no zoom in 200 ms', () => {
  const start = { scale: 3, offsetX: -80 }
  expect(resettingZoom(start, 0)).toEqual(start)
  // Halfway in time, 0.875 of the way is done: 3 - 2 * 0.875 = 1.25.
  expect(resettingZoom(start, 100)).toEqual({ scale: 1.25, offsetX: -10 })
  expect(resettingZoom(start, 200)).toBe(noZoom)
})
