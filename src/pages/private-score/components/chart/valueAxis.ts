import type { Values } from './animation'
import type { YAxisConfig } from './chartConfig'
import type { Plot } from './plot'

export interface ValueRange {
  min: number
  max: number
}

export function valueRange(values: Values, config: YAxisConfig): ValueRange {
  const { min, max } = rangeAround(values.filter((value) => value !== null))
  return {
    min: config.min ?? (config.allowNegative ? min : Math.max(0, min)),
    max: config.max ?? max,
  }
}

/** Leaves some room below and above the values. */
function rangeAround(values: number[]): ValueRange {
  const min = Math.min(...values)
  const max = Math.max(...values)
  if (!values.length || (min === 0 && max === 0)) return { min: 0, max: 100 }
  const room = min === max ? 0.4 * Math.abs(min) : 0.2 * (max - min)
  return { min: Math.floor(min - room), max: Math.ceil(max + room) }
}

export const valueY = (value: number, { min, max }: ValueRange, { top, height }: Plot): number =>
  top + height - ((value - min) / (max - min || 1)) * height

const labelHeight = 14
const leastDistance = 5

/**
 * The grid lines from top to bottom. Where many lie close together, only some show their value, and
 * a crowd is thinned to those.
 */
export function gridLines({ min, max }: ValueRange, steps: number, { top, height }: Plot) {
  const distance = height / steps
  const interval = Math.ceil(labelHeight / distance)
  const lines = Array.from({ length: steps + 1 }, (_, index) => ({
    y: top + index * distance,
    label: index % interval ? '' : String(Math.round(max - (index * (max - min)) / steps)),
  }))
  return distance < leastDistance
    ? lines.filter(({ label }, index) => label || index === steps)
    : lines
}

/** From 0 to 100, and farther when the full score of an exam is higher. */
export function scoreAxis(scores: number[]): Partial<YAxisConfig> {
  const highest = Math.max(0, ...scores)
  const max = highest > 100 ? Math.ceil(highest / 20) * 20 : 100
  return { autoRange: false, min: 0, max, steps: 4, allowNegative: false }
}
