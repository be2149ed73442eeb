import type { Values } from './animation'

export interface ChartDataset {
  label: string
  data: Values
  /** Six-digit hexadecimal colours. */
  color: string
  /** Fills the points; the top colour of a bar. */
  gradientStart?: string
  gradientEnd?: string
  /** Outlines a bar while its category is touched. */
  borderColor?: string
  borderWidth?: number
}

export interface ChartData {
  /** The categories from left to right. */
  labels: string[]
  datasets: ChartDataset[]
}

export interface YAxisConfig {
  /** The number of intervals between the grid lines. */
  steps: number
  /** Off where `min` and `max` are given; these always win. */
  autoRange: boolean
  min: number | null
  max: number | null
  allowNegative: boolean
}

export interface XAxisConfig {
  labelDensity: 'auto' | 'sparse' | 'dense'
  showAllLabels: boolean
  formatter: ((label: string, index: number) => string) | null
  lineHeight: number
}

interface Corners {
  top?: number
  bottom?: number
  topLeft?: number
  topRight?: number
  bottomRight?: number
  bottomLeft?: number
}

export type CornerRadii = number | Corners

export interface BarConfig {
  width: number
  innerGap: number
  bottomGap: number
  leftGap: number
  animateMode: 'stagger' | 'all'
  staggerDelayFraction: number
  borderRadius: CornerRadii
}

export interface ChartConfig {
  /** Between the canvas and the plot area, in pixels. */
  padding: { top: number; right: number; bottom: number; left: number }
  zoomConfig: { enabled: boolean; minScale: number; maxScale: number; showControls: boolean }
  /** `duration` counts frames of 16 ms. */
  animationConfig: { enabled: boolean; duration: number }
  yAxisConfig: YAxisConfig
  xAxisConfig: XAxisConfig
  /** `threshold` is how far beside a bar a touch still means it, in pixels. */
  tooltipConfig: { enabled: boolean; threshold: number }
  legendConfig: { enabled: boolean; position: 'top' | 'bottom'; clickable: boolean }
  barConfig: BarConfig
}

const defaults: ChartConfig = {
  padding: { top: 20, right: 20, bottom: 30, left: 50 },
  zoomConfig: { enabled: true, minScale: 1, maxScale: 10, showControls: true },
  animationConfig: { enabled: true, duration: 30 },
  yAxisConfig: { steps: 5, autoRange: true, min: null, max: null, allowNegative: true },
  xAxisConfig: { labelDensity: 'auto', showAllLabels: false, formatter: null, lineHeight: 14 },
  tooltipConfig: { enabled: true, threshold: 60 },
  legendConfig: { enabled: true, position: 'bottom', clickable: true },
  barConfig: {
    width: 8,
    innerGap: 2,
    bottomGap: 2,
    leftGap: 2,
    animateMode: 'stagger',
    staggerDelayFraction: 0.02,
    borderRadius: { top: 4, bottom: 0 },
  },
}

/** Whatever a record leaves out has its default. */
export interface GivenConfig {
  padding?: Partial<ChartConfig['padding']>
  zoomConfig?: Partial<ChartConfig['zoomConfig']>
  animationConfig?: Partial<ChartConfig['animationConfig']>
  yAxisConfig?: Partial<YAxisConfig>
  xAxisConfig?: Partial<XAxisConfig>
  tooltipConfig?: Partial<ChartConfig['tooltipConfig']>
  legendConfig?: Partial<ChartConfig['legendConfig']>
  barConfig?: Partial<BarConfig>
}

export const withDefaultConfig = (given: GivenConfig): ChartConfig => ({
  padding: { ...defaults.padding, ...given.padding },
  zoomConfig: { ...defaults.zoomConfig, ...given.zoomConfig },
  animationConfig: { ...defaults.animationConfig, ...given.animationConfig },
  yAxisConfig: { ...defaults.yAxisConfig, ...given.yAxisConfig },
  xAxisConfig: { ...defaults.xAxisConfig, ...given.xAxisConfig },
  tooltipConfig: { ...defaults.tooltipConfig, ...given.tooltipConfig },
  legendConfig: { ...defaults.legendConfig, ...given.legendConfig },
  barConfig: { ...defaults.barConfig, ...given.barConfig },
})
