/*
 * Paints the bars of a bar chart from the rectangles that the frame already holds. `drawBars`
 * paints one dataset at its present stage of growth, and `drawTouchedBars` highlights one category
 * across the visible datasets. Both fill through `fillBar` and then stroke the path it leaves
 * behind, so no other path may be started between the two steps.
 */
import { barGrowth, type Bar } from './bars'
import type { ChartDataset, CornerRadii } from './chartConfig'
import { visibleSeries, type ChartFrame, type Series } from './chartFrame'
import { hexToRgba } from './hexToRgba'
import type { Point, Size } from './plot'

export function drawBars(
  context: CanvasRenderingContext2D,
  { labels, config: { barConfig } }: ChartFrame,
  { bars, dataset }: Series,
  progress: number,
) {
  bars.forEach((bar, category) => {
    const growth = barGrowth(category, labels.length, progress, barConfig)
    if (growth <= 0) return
    const height = bar.height * growth
    // The foot stays in place while the bar grows: with y 20 and height 198, half the growth gives
    // y 119 and height 99, which still ends at 218.
    const grown = { ...bar, height, y: bar.y + bar.height - height }
    fillBar(context, grown, dataset, barConfig.borderRadius)
    context.strokeStyle = hexToRgba(dataset.color, 0.12)
    context.lineWidth = 1
    context.stroke()
  })
}

/** A band behind the category, and its bars once more on top of it. */
export function drawTouchedBars(
  context: CanvasRenderingContext2D,
  frame: ChartFrame,
  category: number,
) {
  const { plot, config } = frame
  const { leftGap, borderRadius } = config.barConfig
  const marks = visibleSeries(frame).flatMap(({ bars, dataset }) =>
    bars[category] ? [{ bar: bars[category], dataset }] : [],
  )
  // Without a bar, the minimum and maximum below would be infinite.
  if (!marks.length) return
  // Bars at 56 and 66, each 8 wide, with a gap of 2 give a band from 52 to 78.
  const left = Math.min(...marks.map(({ bar }) => bar.x)) - 2 - leftGap
  const right = Math.max(...marks.map(({ bar }) => bar.x + bar.width)) + 2 + leftGap
  const { color } = marks[0].dataset

  context.save()
  const band = { x: left, y: plot.top, width: right - left, height: plot.height }
  addRoundedRect(context, band, borderRadius)
  context.fillStyle = hexToRgba(color, 0.08)
  context.shadowColor = hexToRgba(color, 0.28)
  // Unlike everything else, the shadow is measured in pixels of the screen.
  context.shadowBlur = 18 * devicePixelRatio
  context.fill()
  // This ends the shadow but keeps the path, which is not part of the saved state, so the band can
  // still be outlined below.
  context.restore()
  context.strokeStyle = hexToRgba(color, 0.12)
  context.lineWidth = 1
  context.stroke()

  for (const { bar, dataset } of marks) {
    // The whole bar is painted, whatever `progress` the first appearance has reached.
    fillBar(context, bar, dataset, borderRadius)
    if (!dataset.borderColor) continue
    context.strokeStyle = dataset.borderColor
    context.lineWidth = dataset.borderWidth ?? 1
    context.stroke()
  }
}

/** Leaves its outline as the current path. */
function fillBar(
  context: CanvasRenderingContext2D,
  bar: Bar,
  { color, gradientStart, gradientEnd }: ChartDataset,
  radii: CornerRadii,
) {
  // The gradient spans the present height, so a growing bar shows both end colours from the start.
  const gradient = context.createLinearGradient(0, bar.y, 0, bar.y + bar.height)
  gradient.addColorStop(0, gradientStart || color)
  gradient.addColorStop(1, gradientEnd || color)
  addRoundedRect(context, bar, radii)
  context.fillStyle = gradient
  context.fill()
}

function addRoundedRect(
  context: CanvasRenderingContext2D,
  { x, y, width, height }: Point & Size,
  radii: CornerRadii,
) {
  const [topLeft, topRight, bottomRight, bottomLeft] = cornerRadii(radii, { width, height })
  const [right, bottom] = [x + width, y + height]
  context.beginPath()
  context.moveTo(x + topLeft, y)
  context.lineTo(right - topRight, y)
  context.quadraticCurveTo(right, y, right, y + topRight)
  context.lineTo(right, bottom - bottomRight)
  context.quadraticCurveTo(right, bottom, right - bottomRight, bottom)
  context.lineTo(x + bottomLeft, bottom)
  context.quadraticCurveTo(x, bottom, x, bottom - bottomLeft)
  context.lineTo(x, y + topLeft)
  context.quadraticCurveTo(x, y, x + topLeft, y)
  context.closePath()
}

/** Clockwise from the top left corner. */
function cornerRadii(radii: CornerRadii = 0, { width, height }: Size): number[] {
  const { top, bottom, ...corners } =
    typeof radii === 'number' ? { top: radii, bottom: radii } : radii
  // A corner's own radius wins over that of its side; `{ top: 4, bottom: 0 }` alone gives 4, 4, 0,
  // 0.
  const { topLeft = top, topRight = top, bottomRight = bottom, bottomLeft = bottom } = corners
  // Half the width and height are the limit, so that two corners never overlap: a bar 8 wide and 2
  // high gets 1 instead of 4.
  return [topLeft, topRight, bottomRight, bottomLeft].map((radius = 0) =>
    Math.max(0, Math.min(radius, width / 2, height / 2)),
  )
}
