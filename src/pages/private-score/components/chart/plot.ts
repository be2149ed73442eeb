import type { ChartConfig } from './chartConfig'
import type { Zoom } from './zoom'

/** Positions and sizes are pixels on the canvas. */
export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

/** The area between the axes. */
export interface Plot extends Size {
  left: number
  top: number
}

export const plotArea = (canvas: Size, padding: ChartConfig['padding']): Plot => ({
  left: padding.left,
  top: padding.top,
  width: canvas.width - padding.left - padding.right,
  height: canvas.height - padding.top - padding.bottom,
})

/** Zooming starts from the middle of the plot. */
export function zoomedX(x: number, plot: Plot, zoom: Zoom): number {
  const centre = plot.left + plot.width / 2
  return centre + (x - centre) * zoom.scale + zoom.offsetX
}

/** The first category lies on the left edge of the plot, the last one on the right edge. */
export const categoryX = (index: number, count: number, plot: Plot, zoom: Zoom): number =>
  zoomedX(plot.left + (index * plot.width) / (count - 1), plot, zoom)
