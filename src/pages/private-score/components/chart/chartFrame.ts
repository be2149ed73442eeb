import type { Values } from './animation'
import { calculateBarRects, type Bar } from './bars'
import type { ChartConfig, ChartData, ChartDataset } from './chartConfig'
import { categoryX, plotArea, type Plot, type Point, type Size } from './plot'
import { valueRange, valueY, type ValueRange } from './valueAxis'
import type { Zoom } from './zoom'

interface Look {
  chartType: string
  showPoints: boolean
  showArea: boolean
}

interface ChartState {
  look: Look
  data: ChartData
  /** What the datasets show at the moment: during a transition, not yet their own values. */
  values: Values[]
  hidden: ReadonlySet<number>
  canvas: Size
  zoom: Zoom
  config: ChartConfig
}

export interface Series {
  dataset: ChartDataset
  /** Those shown at the moment. */
  values: Values
  isHidden: boolean
  /** One per category; undefined where the value is missing. */
  points: Array<Point | undefined>
  /** Only in bar charts. */
  bars: Bar[]
}

/** Where everything lies on the canvas. */
export interface ChartFrame {
  look: Look
  isBarChart: boolean
  canvas: Size
  plot: Plot
  range: ValueRange
  zoom: Zoom
  labels: string[]
  /** Where each category lies. A single one has no place on the axis, and no points. */
  places: number[]
  series: Series[]
  /** How far lines, points and bars may reach beyond the sides of the plot. */
  overhang: number
  config: ChartConfig
}

export function createFrame(state: ChartState): ChartFrame {
  const { look, data, values, hidden, canvas, zoom, config } = state
  const { labels } = data
  const isBarChart = look.chartType === 'bar'
  const plot = plotArea(canvas, config.padding)
  const range = valueRange(
    values.filter((_, index) => !hidden.has(index)).flat(),
    config.yAxisConfig,
  )
  const places =
    labels.length < 2 ? [] : labels.map((_, index) => categoryX(index, labels.length, plot, zoom))
  const rows = values.map((row, index) => ({ values: row, isHidden: hidden.has(index) }))
  const bars = isBarChart
    ? calculateBarRects(rows, labels.length, canvas, plot, range, zoom, config.barConfig)
    : { rows: [], overhang: 10 }

  const series = data.datasets.map((dataset, index) => ({
    dataset,
    values: values[index],
    isHidden: hidden.has(index),
    points: places.map((x, category) => {
      const value = values[index][category] ?? null
      return value === null ? undefined : { x, y: valueY(value, range, plot) }
    }),
    bars: bars.rows[index] ?? [],
  }))
  const { overhang } = bars
  return { look, isBarChart, canvas, plot, range, zoom, labels, places, series, overhang, config }
}

export const visibleSeries = ({ series }: ChartFrame): Series[] =>
  series.filter(({ isHidden }) => !isHidden)
