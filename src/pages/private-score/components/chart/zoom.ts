import { easeOutCubic } from './animation'
import type { ChartConfig } from './chartConfig'

/** Zooming and panning act on the category axis alone. */
export interface Zoom {
  scale: number
  offsetX: number
}

export const noZoom: Readonly<Zoom> = { scale: 1, offsetX: 0 }

/** Keeps the whole width of the plot covered with categories. */
export function constrainOffset({ scale, offsetX }: Zoom, plotWidth: number): Zoom {
  const limit = (plotWidth / 2) * (scale - 1)
  return { scale, offsetX: Math.min(limit, Math.max(-limit, offsetX)) }
}

/** `ratio` is the new distance of the two fingers, divided by the old one. */
export function pinch(
  zoom: Zoom,
  ratio: number,
  { minScale, maxScale }: ChartConfig['zoomConfig'],
  plotWidth: number,
): Zoom {
  const scale = Math.min(maxScale, Math.max(minScale, zoom.scale * ratio))
  return constrainOffset({ scale, offsetX: (zoom.offsetX * scale) / zoom.scale }, plotWidth)
}

const resetTime = 200

/** On the way back from `start` to no zoom, after so many milliseconds. */
export function resettingZoom(start: Zoom, elapsed: number): Zoom {
  if (elapsed >= resetTime) return noZoom
  const part = easeOutCubic(elapsed / resetTime)
  return { scale: start.scale + (1 - start.scale) * part, offsetX: start.offsetX * (1 - part) }
}
