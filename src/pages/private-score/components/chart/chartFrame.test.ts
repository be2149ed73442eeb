/*
 * Checks the geometry of the chart without drawing it: where points and bars lie, which value
 * range they use, what a touch finds and where the tooltip goes. `frameOf` builds a frame from
 * rows of values on a fixed canvas, and the tests read the frame or pass it on to `findTouched`
 * and `tooltipPosition`.
 */
import { describe, expect, it } from 'vitest'
import type { Values } from './animation'
import { barGrowth } from './bars'
import { withDefaultConfig, type GivenConfig } from './chartConfig'
import { createFrame } from './chartFrame'
import { findTouched, tooltipPosition } from './tooltip'
import { noZoom, type Zoom } from './zoom'

interface Options {
  chartType?: string
  hidden?: number[]
  zoom?: Zoom
  config?: GivenConfig
}

/** On a canvas of 470 × 250 pixels: the plot is 400 pixels wide and 200 high. */
function frameOf(rows: Values[], { chartType = 'line', hidden, zoom, config }: Options = {}) {
  return createFrame({
    look: { chartType, showPoints: true, showArea: false },
    data: {
      labels: rows[0].map((_, index) => `第${index + 1}次`),
      datasets: rows.map((data) => ({ label: '', data, color: '#000000' })),
    },
    values: rows,
    hidden: new Set(hidden),
    canvas: { width: 470, height: 250 },
    zoom: zoom ?? noZoom,
    config: withDefaultConfig({ yAxisConfig: { min: 0, max: 100 }, ...config }),
  })
}

it('places the points from edge to edge, and zooms around the middle', () => {
  expect(frameOf([[0, 50, 100]]).series[0].points).toEqual([
    { x: 50, y: 220 },
    { x: 250, y: 120 },
    { x: 450, y: 20 },
  ])
  // The middle of the plot is 250, so the first point moves to 250 - 200 * 2 + 30 = -120.
  const zoomed = frameOf([[0, 50, 100]], { zoom: { scale: 2, offsetX: 30 } })
  expect(zoomed.places).toEqual([-120, 280, 680])
  expect(frameOf([[50]]).series[0].points).toEqual([])
})

it('has no point and no height for a missing value, which a touch still finds', () => {
  // This replaces the fixed 0 to 100 of `frameOf`, so the range has to come from the values.
  const yAxisConfig = { min: null, max: null }
  const frame = frameOf([[60, null, 90]], { config: { yAxisConfig } })
  expect(frame.range).toEqual({ min: 54, max: 96 })
  expect(frame.series[0].points[1]).toBeUndefined()
  const touched = findTouched(frame, { x: 240, y: 100 })!
  expect(touched.category).toBe(1)
  // Without a mark to go by, the box is expected at half the height of the plot, 20 + 200 / 2.
  expect(tooltipPosition(frame, touched)).toEqual({ x: 250, y: 120 })
  const bars = frameOf([[60, null, 90]], { chartType: 'bar', config: { yAxisConfig } })
  // `calculateBarRects` puts the lowest value of the range in place of a missing one, which gives
  // a share of 0.
  expect(bars.series[0].bars[1].height).toBe(0)
})

it('takes the range from the visible datasets', () => {
  // Even an empty record replaces the 0 to 100, because `frameOf` spreads the configuration
  // without merging the nested records.
  const config = { yAxisConfig: {} }
  const rows = [
    [60, 90],
    [0, 10],
  ]
  expect(frameOf(rows, { config, hidden: [1] }).range).toEqual({ min: 54, max: 96 })
})

describe('bars', () => {
  const rows = [
    [100, 50, 0],
    [50, 50, 50],
  ]
  const centres = (options: Options) =>
    frameOf(rows, { chartType: 'bar', ...options }).series.map(({ bars }) => bars[0].centerX)

  it('stand side by side, and leave the value axis free', () => {
    // The centres start at 45 and 55. The first bar begins at 41 but must not begin before 50 + 2
    // + 4 = 56, so both move by 15.
    expect(centres({})).toEqual([60, 70])
    expect(centres({ hidden: [0] })).toEqual([60, 60])
    // Zoomed bars are not shifted: the category lies at 250 - 200 * 1.5 + 100 = 50, with a bar 5
    // pixels to either side.
    expect(centres({ zoom: { scale: 1.5, offsetX: 100 } })).toEqual([45, 55])
    const [{ bars }] = frameOf(rows, { chartType: 'bar' }).series
    // The bottom gap of 2 takes the full height from 200 to 198.
    expect(bars[0]).toEqual({ x: 56, y: 20, width: 8, height: 198, centerX: 60 })
    // The last bar still ends on the canvas.
    expect(frameOf(rows, { chartType: 'bar' }).series[1].bars[2].x).toBe(470 - 2 - 8)
  })

  it.each([3, 100])(
    'of %i categories start one after the other and all reach their height',
    (count) => {
      const { barConfig } = withDefaultConfig({})
      const growth = (category: number, progress: number) =>
        barGrowth(category, count, progress, barConfig)
      // Of 100 bars the last one waits for 0.8 of the time, so at 0.1 it has not begun to grow.
      expect(growth(0, 0.1)).toBeGreaterThan(growth(count - 1, 0.1))
      expect(growth(count - 1, 1)).toBeCloseTo(1)
    },
  )
})

describe('a touch', () => {
  const touched = (x: number, options: Options & { y?: number } = {}) =>
    findTouched(frameOf([[40, 80, 60]], options), { x, y: options.y ?? 230 })?.category

  // The exams lie at 50, 250 and 450, so the limits are -50, 150, 350 and 550.
  it.each([
    // Half the distance of two exams beside the line still counts.
    [-51, undefined],
    [-49, 0],
    [149, 0],
    [151, 1],
    [549, 2],
    [551, undefined],
  ])('at %i pixels means exam %s of a line', (x, category) => {
    expect(touched(x)).toBe(category)
  })

  it('means the bar that it hits, or the nearest one', () => {
    const frame = frameOf(
      [
        [40, 80],
        [90, 20],
      ],
      { chartType: 'bar' },
    )
    const [first, second] = frame.series.map(({ bars }) => bars[0])
    expect(findTouched(frame, { x: second.centerX, y: second.y + 5 })).toEqual({
      category: 0,
      dataset: 1,
    })
    expect(findTouched(frame, { x: first.centerX + 59, y: 10 })).toEqual({
      category: 0,
      dataset: 0,
    })
  })

  // The value 20 lies at 180 and its box 100 pixels higher, at 80. For 80, at 60, that would be
  // -40, so the box goes 20 pixels beneath. Sideways it stays 120 pixels from the edges of the
  // canvas.
  it.each([
    // Above the highest mark, or beneath it where the box would leave the chart at the top.
    [[40, 20, 10], 1, 250, 80],
    [[40, 80, 10], 1, 250, 80],
    // Beside the edges of the chart.
    [[40, 80, 10], 0, 120, 40],
    [[40, 80, 10], 2, 350, 100],
  ])('in %j on exam %i places the box at %i, %i', (row, category, x, y) => {
    expect(tooltipPosition(frameOf([row]), { category, dataset: 0 })).toEqual({ x, y })
  })
})
