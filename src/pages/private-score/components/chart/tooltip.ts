import type { Bar } from './bars'
import { visibleSeries, type ChartFrame, type Series } from './chartFrame'
import type { Point } from './plot'

/** What a touch means: a category, and the series whose mark the tooltip is centred on. */
export interface Touched {
  category: number
  dataset: number
}

export function findTouched(frame: ChartFrame, touch: Point): Touched | undefined {
  const visible = visibleSeries(frame)
  const found = (frame.isBarChart && findBar(frame, visible, touch)) || findPoint(visible, touch)
  return found && { category: found.category, dataset: frame.series.indexOf(found.series) }
}

interface Found {
  category: number
  series: Series
}

/** The touched bar, else the nearest one. */
function findBar(frame: ChartFrame, visible: Series[], touch: Point): Found | undefined {
  for (const series of visible) {
    const category = series.bars.findIndex((bar) => contains(bar, touch))
    if (category >= 0) return { category, series }
  }
  const firsts = frame.labels.flatMap((_, category) => {
    const series = visible.find(({ bars }) => bars[category])
    return series ? [{ category, series, distance: touch.x - series.bars[category].centerX }] : []
  })
  const nearest = nearestOf(firsts, ({ distance }) => distance)
  const { threshold } = frame.config.tooltipConfig
  return nearest && Math.abs(nearest.distance) < threshold ? nearest : undefined
}

const contains = ({ x, y, width, height }: Bar, touch: Point) =>
  touch.x >= x && touch.x <= x + width && touch.y >= y && touch.y <= y + height

/** The nearest category, unless the touch lies more than half a category beside the line. */
function findPoint([series]: Series[], touch: Point): Found | undefined {
  const points = series?.points ?? []
  if (!points.length) return
  const [first, last] = [points[0].x, points.at(-1)!.x]
  const reach = points.length > 1 ? (last - first) / (points.length - 1) / 2 : 20
  if (touch.x < first - reach || touch.x > last + reach) return
  const nearest = nearestOf(points, ({ x }) => x - touch.x)!
  return { category: points.indexOf(nearest), series }
}

/** The first one on a tie. */
const nearestOf = <T>(list: T[], distance: (entry: T) => number): T | undefined =>
  list.reduce(
    (best, entry) => (Math.abs(distance(entry)) < Math.abs(distance(best)) ? entry : best),
    list[0],
  )

/** What the box may need to both sides of its middle, and below its upper edge. */
const halfWidth = 120
const boxHeight = 120

/**
 * The middle of the box's upper edge: above the highest mark of the category if there is room.
 * Nothing when the data has lost the category.
 */
export function tooltipPosition(
  { isBarChart, canvas, series }: ChartFrame,
  { category, dataset }: Touched,
): Point | undefined {
  const markOf = ({ points, bars }: Series) =>
    isBarChart
      ? bars[category] && { x: bars[category].centerX, y: bars[category].y }
      : points[category]
  const mark = series[dataset] && markOf(series[dataset])
  if (!mark) return
  const tops = series.flatMap((entry) => (entry.isHidden ? [] : (markOf(entry)?.y ?? [])))
  const top = Math.min(...tops)
  const wanted = top < 100 ? top + 20 : top - 100
  const lowest = canvas.height - boxHeight - (isBarChart ? 0 : 6)
  const y = wanted + boxHeight > canvas.height ? lowest : wanted
  return { x: within(canvas.width, mark.x), y: Math.max(0, y) }
}

/** In the middle of a chart that is too narrow for more. */
const within = (width: number, x: number) =>
  width < 2 * halfWidth ? width / 2 : Math.min(width - halfWidth, Math.max(halfWidth, x))
