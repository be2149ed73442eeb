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
  const found =
    (frame.isBarChart && findBar(frame, visible, touch)) || findPoint(frame, visible, touch)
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
function findPoint({ places }: ChartFrame, [series]: Series[], touch: Point): Found | undefined {
  if (!series || !places.length) return
  const reach = (places[1] - places[0]) / 2
  const nearest = nearestOf(places, (x) => x - touch.x)!
  if (Math.abs(nearest - touch.x) > reach) return
  return { category: places.indexOf(nearest), series }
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
  { isBarChart, canvas, plot, places, series }: ChartFrame,
  { category, dataset }: Touched,
): Point | undefined {
  const x = isBarChart ? series[dataset]?.bars[category]?.centerX : places[category]
  if (x === undefined) return
  const tops = series.flatMap(({ isHidden, points, bars }) =>
    isHidden ? [] : ((isBarChart ? bars : points)[category]?.y ?? []),
  )
  const top = Math.min(plot.top + plot.height, ...tops)
  const wanted = top < 100 ? top + 20 : top - 100
  const lowest = canvas.height - boxHeight - (isBarChart ? 0 : 6)
  const y = wanted + boxHeight > canvas.height ? lowest : wanted
  return { x: within(canvas.width, x), y: Math.max(0, y) }
}

/** In the middle of a chart that is too narrow for more. */
const within = (width: number, x: number) =>
  width < 2 * halfWidth ? width / 2 : Math.min(width - halfWidth, Math.max(halfWidth, x))
