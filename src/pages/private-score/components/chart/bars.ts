import { easeOutQuad, type Values } from './animation'
import type { BarConfig } from './chartConfig'
import { zoomedX, type Plot, type Point, type Size } from './plot'
import type { ValueRange } from './valueAxis'
import type { Zoom } from './zoom'

export interface Bar extends Point, Size {
  centerX: number
}

interface BarRow {
  values: Values
  isHidden: boolean
}

interface BarGroups {
  /** For each dataset, its bar in each category. */
  rows: Bar[][]
  /** How far the groups reach beyond the edges of the plot. */
  overhang: number
}

/** The bars of a category stand side by side around its label. */
export function calculateBarRects(
  datasets: BarRow[],
  count: number,
  canvas: Size,
  plot: Plot,
  range: ValueRange,
  zoom: Zoom,
  config: BarConfig,
): BarGroups {
  const spacing = plot.width / Math.max(1, count - 1)
  const width = Math.min(config.width || 16, 0.9 * spacing)
  const step = width + (config.innerGap || 4)
  const visible = datasets.filter(({ isHidden }) => !isHidden)
  const bottomGap = config.bottomGap || 6
  const bottom = plot.top + plot.height - bottomGap

  const rows = datasets.map((dataset) => {
    const place = dataset.isHidden ? 0 : visible.indexOf(dataset) - (visible.length - 1) / 2
    return dataset.values.map((value, category): Bar => {
      const centerX = zoomedX(plot.left + category * spacing, plot, zoom) + place * step
      const share = ((value ?? range.min) - range.min) / (range.max - range.min || 1)
      const height = share * Math.max(0, plot.height - bottomGap)
      return { x: centerX - width / 2, y: bottom - height, width, height, centerX }
    })
  })

  // Without zoom, the bars move to the right until the first group leaves the value axis free, and
  // closer together if the last one would then leave the canvas.
  const bars = rows.flat()
  const firstX = Math.min(...bars.map(({ x }) => x))
  const lastX = Math.max(...bars.map(({ x }) => x))
  const limit = plot.left + (config.leftGap || 2) + Math.ceil(width / 2)
  const shift = zoom.scale === 1 && firstX < limit ? limit - firstX : 0
  const excess = shift && Math.max(0, lastX + shift + width + 2 - canvas.width)
  for (const row of rows) {
    for (const [category, bar] of row.entries()) {
      const moved = shift - (excess * category) / Math.max(1, count - 1)
      bar.x += moved
      bar.centerX += moved
    }
  }
  const groupWidth = width + Math.max(0, visible.length - 1) * step
  return { rows, overhang: Math.ceil(groupWidth / 2) + 4 + Math.ceil(shift) }
}

/** The part of its full height that a bar has reached; `progress` is that of the whole chart. */
export function barGrowth(
  category: number,
  count: number,
  progress: number,
  { animateMode, staggerDelayFraction }: BarConfig,
): number {
  if (animateMode !== 'stagger') return easeOutQuad(progress)
  const last = Math.max(1, count - 1)
  // The last bar, too, has a fifth of the time to grow.
  const delay = Math.min(0.8 / last, staggerDelayFraction || 0.02)
  const part = (progress - category * delay) / (1 - last * delay)
  return easeOutQuad(Math.min(1, Math.max(0, part)))
}
