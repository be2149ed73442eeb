import type { XAxisConfig } from './chartConfig'
import { categoryX, type Plot, type Size } from './plot'
import type { Zoom } from './zoom'

interface Density {
  /** The interval between labels whose categories are more than so many pixels apart. */
  near: Array<[distance: number, interval: number]>
  /** Closer ones: about so many labels in all, of more than 20 and of more than 12. */
  many: [number, number]
  few: (count: number) => number
}

const densities: Record<XAxisConfig['labelDensity'], Density> = {
  sparse: {
    near: [
      [80, 1],
      [50, 3],
      [30, 5],
    ],
    many: [5, 7],
    few: () => 3,
  },
  dense: {
    near: [
      [40, 1],
      [25, 2],
    ],
    many: [12, 15],
    few: () => 1,
  },
  auto: {
    near: [
      [80, 1],
      [50, 2],
      [30, 3],
    ],
    many: [7, 10],
    few: (count) => (count > 7 ? 2 : 1),
  },
}

/** Every how many categories a label is drawn. `spacing` is their distance on the screen. */
export function labelInterval(count: number, spacing: number, config: XAxisConfig): number {
  if (config.showAllLabels) return 1
  const { near, many, few } = densities[config.labelDensity] ?? densities.auto
  const found = near.find(([distance]) => spacing > distance)
  if (found) return found[1]
  if (count > 20) return Math.ceil(count / many[0])
  return count > 12 ? Math.ceil(count / many[1]) : few(count)
}

export interface CategoryLabel {
  text: string
  x: number
  /** The room up to its neighbours and the edges of the canvas. */
  from: number
  to: number
}

const gap = 3

export function categoryLabels(
  labels: string[],
  canvas: Size,
  plot: Plot,
  zoom: Zoom,
  config: XAxisConfig,
): CategoryLabel[] {
  const count = labels.length
  // A single category has no place on the axis.
  if (count < 2) return []
  const interval = labelInterval(count, (plot.width / (count - 1)) * zoom.scale, config)
  return labels
    .map((label, index) => ({ label, index, x: categoryX(index, count, plot, zoom) }))
    .filter(({ index }) => index % interval === 0 || index === count - 1)
    .map(({ label, index, x }, place, drawn) => ({
      text: config.formatter ? config.formatter(label, index) : label,
      x,
      from: place ? (drawn[place - 1].x + x) / 2 + gap : gap,
      to: place < drawn.length - 1 ? (x + drawn[place + 1].x) / 2 - gap : canvas.width - gap,
    }))
    .filter(({ x }) => x >= plot.left - 20 && x <= plot.left + plot.width + 20)
}

type WidthOf = (text: string) => number

/** A long label takes two lines, and ends with "…" when it needs more. */
export function labelLines(text: string, room: number, widthOf: WidthOf): string[] {
  const lines = text.split('\n')
  if (lines.length > 1) return lines.map((line) => shortened(line, room, widthOf))
  if (widthOf(text) <= room) return [text]
  const parts = partsOf(text, room, widthOf)
  let end = fitting(parts, room, widthOf)
  // No character stands alone on the second line.
  if (end === parts.length - 1 && end > 2) end -= 1
  const rest = parts.slice(end).join('')
  return [parts.slice(0, end).join(''), ...(rest ? [shortened(rest, room, widthOf)] : [])]
}

function shortened(line: string, room: number, widthOf: WidthOf): string {
  if (widthOf(line) <= room) return line
  const parts = partsOf(line.replace(/[.…]+$/, ''), room, widthOf)
  const end = fitting(parts, room - widthOf('…'), widthOf)
  const start = parts.slice(0, end).join('')
  return widthOf(`${start}…`) <= room ? `${start}…` : start
}

/** Characters, with numbers in one piece if there is room. */
const partsOf = (text: string, room: number, widthOf: WidthOf): string[] =>
  (text.match(/\d+|./gsu) ?? []).flatMap((part) => (widthOf(part) > room ? [...part] : part))

/** How many parts fit into the room; at least one. */
function fitting(parts: string[], room: number, widthOf: WidthOf): number {
  let end = 1
  while (end < parts.length && widthOf(parts.slice(0, end + 1).join('')) <= room) end += 1
  return end
}
