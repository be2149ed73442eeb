/*
 * Paints a whole chart from a finished frame, in layers: background, grid and labels first, then
 * the data inside a clipped area, then the marks of a touched category on top. `fitCanvas` sets
 * the scale that lets the rest work in layout pixels, so it has to come before `drawChart`.
 * Positions come from the frame, while `progress` decides how much of the data is already visible.
 * The context is shared by all steps, so a setting such as dashes or opacity has to be put back by
 * the function that changes it.
 */
import { categoryLabels, labelLines } from './categoryLabels'
import { visibleSeries, type ChartFrame, type Series } from './chartFrame'
import { drawBars, drawTouchedBars } from './drawBars'
import { hexToRgba } from './hexToRgba'
import type { Point, Size } from './plot'
import { smoothCurve } from './smoothCurve'
import { gridLines } from './valueAxis'

const labelFont = "bold 11px -apple-system, BlinkMacSystemFont, 'Segoe UI', sans-serif"
const labelColor = '#57606a'
const axisColor = '#d0d7de'
const gridColor = '#eaeef2'

/** Prepares the canvas for drawing in layout pixels, as sharp as the screen can show them. */
export function fitCanvas(context: CanvasRenderingContext2D, { width, height }: Size) {
  const { canvas } = context
  const pixels = { width: width * devicePixelRatio, height: height * devicePixelRatio }
  // Setting the size clears the canvas, even when it is the same.
  if (canvas.width !== Math.round(pixels.width)) canvas.width = Math.round(pixels.width)
  if (canvas.height !== Math.round(pixels.height)) canvas.height = Math.round(pixels.height)
  // `setTransform` replaces the former scale, so repeated calls do not add up. The scale follows
  // the rounded size: 301 pixels at a ratio of 1.5 become 452, and 452 / 301 fills them exactly.
  context.setTransform(canvas.width / width, 0, 0, canvas.height / height, 0, 0)
}

/** `progress` is that of the first appearance; `touched` is the category whose tooltip is shown. */
export function drawChart(
  context: CanvasRenderingContext2D,
  frame: ChartFrame,
  progress: number,
  touched?: number,
) {
  const { canvas, plot, overhang, isBarChart, look } = frame
  // This also covers the previous drawing, which remains when `fitCanvas` finds the size
  // unchanged.
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  drawGrid(context, frame)
  drawCategoryLabels(context, frame)

  // The grid and the labels are drawn before the clip because their texts lie outside it. The clip
  // hides zoomed data beside the plot, but leaves 10 pixels above and below for discs and lines at
  // the extreme values.
  context.save()
  context.beginPath()
  context.rect(plot.left - overhang, plot.top - 10, plot.width + 2 * overhang, plot.height + 20)
  context.clip()
  const visible = visibleSeries(frame)
  if (isBarChart) for (const series of visible) drawBars(context, frame, series, progress)
  else {
    for (const series of visible) drawLine(context, frame, series, progress)
    // A second loop, so that no line crosses the points of an earlier dataset.
    if (look.showPoints) for (const series of visible) drawPoints(context, series, progress)
  }
  context.restore()

  if (touched === undefined) return
  if (isBarChart) drawTouchedBars(context, frame, touched)
  else drawTouchedPoints(context, frame, touched)
}

function drawGrid(context: CanvasRenderingContext2D, { plot, range, config }: ChartFrame) {
  const { left, top, width, height } = plot
  context.font = labelFont
  context.textAlign = 'right'
  context.textBaseline = 'middle'
  const lines = gridLines(range, config.yAxisConfig.steps, plot)
  for (const { y, label } of lines) {
    const isBase = y === lines.at(-1)!.y
    const color = isBase ? axisColor : gridColor
    line(context, { x: left, y }, { x: left + width, y }, color, isBase ? 1 : 0.5)
    context.fillStyle = labelColor
    context.fillText(label, left - 10, y)
  }
  line(context, { x: left, y: top }, { x: left, y: top + height }, axisColor, 1)
}

function line(
  context: CanvasRenderingContext2D,
  from: Point,
  to: Point,
  color: string,
  width: number,
) {
  context.beginPath()
  context.moveTo(from.x, from.y)
  context.lineTo(to.x, to.y)
  context.strokeStyle = color
  context.lineWidth = width
  context.stroke()
}

function drawCategoryLabels(context: CanvasRenderingContext2D, frame: ChartFrame) {
  const { plot, canvas, labels, zoom, config } = frame
  const lineHeight = config.xAxisConfig.lineHeight || 14
  const widthOf = (text: string) => context.measureText(text).width
  // The font has to be set before `labelLines` measures, since `measureText` uses the current one.
  context.font = labelFont
  context.fillStyle = labelColor
  context.textAlign = 'center'
  context.textBaseline = 'top'
  const placed = categoryLabels(labels, canvas, plot, zoom, config.xAxisConfig)
  for (const { text, x, from, to } of placed) {
    const lines = labelLines(text, to - from, widthOf)
    // The block is centred on the place of a single line: one line starts 12 pixels below the
    // plot, two lines of 14 start at 12 - 7 = 5.
    const top = plot.top + plot.height + 12 - ((lines.length - 1) * lineHeight) / 2
    const half = Math.max(...lines.map(widthOf)) / 2
    // The label moves sideways to stay in its room: at x 50 with room from 3 to 122, a text 100
    // wide is centred at 53. If it is wider than the room, the left limit wins.
    const centre = Math.max(from + half, Math.min(to - half, x))
    lines.forEach((text, index) => context.fillText(text, centre, top + index * lineHeight))
  }
}

function drawLine(
  context: CanvasRenderingContext2D,
  { plot, look }: ChartFrame,
  { points, dataset }: Series,
  progress: number,
) {
  // Missing values are dropped after the cut, so the line keeps pace with `drawPoints`, and it
  // runs straight on from one neighbour of a gap to the other. Of 9 points, half the progress
  // takes 5.
  const visible = points
    .slice(0, Math.max(1, Math.ceil(points.length * progress)))
    .filter((point) => point !== undefined)
  if (visible.length < 2) return
  if (look.showArea) {
    const bottom = plot.top + plot.height
    // The canvas counts downwards, so the smallest y is the highest point, where the area is most
    // opaque.
    const highest = Math.min(...visible.map(({ y }) => y))
    const gradient = context.createLinearGradient(0, bottom, 0, highest)
    gradient.addColorStop(0, hexToRgba(dataset.color, 0.03))
    gradient.addColorStop(1, hexToRgba(dataset.color, 0.2))
    context.beginPath()
    context.moveTo(visible[0].x, bottom)
    context.lineTo(visible[0].x, visible[0].y)
    addSmoothCurve(context, visible)
    context.lineTo(visible.at(-1)!.x, bottom)
    context.closePath()
    context.fillStyle = gradient
    context.fill()
  }
  // A new path, because stroking that of the area would also outline its sides and bottom.
  context.beginPath()
  context.moveTo(visible[0].x, visible[0].y)
  addSmoothCurve(context, visible)
  context.strokeStyle = dataset.color
  context.lineWidth = 2
  context.lineCap = 'round'
  context.lineJoin = 'round'
  context.stroke()
}

/**
 * Continues from the current point, so the caller must have moved to the first of `points`.
 */
function addSmoothCurve(context: CanvasRenderingContext2D, points: Point[]) {
  for (const { first, second, end } of smoothCurve(points)) {
    context.bezierCurveTo(first.x, first.y, second.x, second.y, end.x, end.y)
  }
}

function drawPoints(
  context: CanvasRenderingContext2D,
  { points, dataset }: Series,
  progress: number,
) {
  const count = points.length
  points.slice(0, Math.ceil(count * progress)).forEach((point, index) => {
    // Each point grows during the first two thirds of its own share of the time. Of 5 points at
    // progress 0.5, the third has (0.5 - 0.4) * 5 * 1.5 = 0.75 of its size.
    const size = Math.min(1, (progress - index / count) * count * 1.5)
    if (!point || size <= 0) return
    // The first point also fades in; the others only grow.
    context.globalAlpha = index ? 1 : Math.min(1, progress * count)
    drawDisc(context, point, 3 * size, dataset.gradientStart ?? dataset.color)
  })
  // Otherwise a half faded first point would make whatever is drawn next transparent.
  context.globalAlpha = 1
}

/** With a white outline. */
function drawDisc(
  context: CanvasRenderingContext2D,
  { x, y }: Point,
  radius: number,
  color: string,
) {
  context.beginPath()
  context.arc(x, y, radius, 0, 2 * Math.PI)
  context.fillStyle = color
  context.fill()
  context.strokeStyle = '#ffffff'
  context.lineWidth = 1.5
  context.stroke()
}

function drawTouchedPoints(context: CanvasRenderingContext2D, frame: ChartFrame, category: number) {
  const { top, height } = frame.plot
  const marks = visibleSeries(frame).flatMap(({ points, dataset }) => {
    const point = points[category]
    return point ? [{ point, dataset }] : []
  })
  // With no value in this category there is no x to take for the dashed line.
  if (!marks.length) return
  const { x } = marks[0].point
  context.setLineDash([5, 3])
  line(context, { x, y: top }, { x, y: top + height }, 'rgba(0, 0, 0, 0.1)', 1)
  // Back to solid lines, or the rings below and later grid lines would be dashed.
  context.setLineDash([])
  for (const { point, dataset } of marks) {
    context.beginPath()
    // The ring reaches from 3 to 7 pixels, and the disc with its outline covers it up to 4.75,
    // which leaves a pale halo.
    context.arc(point.x, point.y, 5, 0, 2 * Math.PI)
    context.strokeStyle = hexToRgba(dataset.color, 0.2)
    context.lineWidth = 4
    context.stroke()
    drawDisc(context, point, 4, dataset.gradientStart ?? dataset.color)
  }
}
