import { turnLeft, type Ink } from './ink'

export interface Columns {
  /** Quarter turns to the left that bring the page upright. */
  turns: 0 | 1 | 3
  /** How far the upright page leans: its columns move that much to the left for every dot down. */
  lean: number
  /** Where the columns begin and end, as parts of the upright page's width. */
  cuts: number[]
}

/** The white gap between columns is at least this part of the page's width. */
const narrowestGap = 0.015
/** Less than this is a frame, a shadow or a note on the edge. */
const narrowestColumn = 0.12
const mostColumns = 4
/** Dots and stray strokes between columns, as a part of the page's height. */
const straySpots = 0.012

/** The columns of a page that was photographed upright or turned by a quarter; none in a plain one. */
export function findColumns(ink: Ink): Columns | undefined {
  const direction = textDirection(ink)
  const upright = direction !== 'vertical' && findGaps(ink)
  if (upright) return { turns: 0, ...upright }
  const left = turnLeft(ink)
  const turned = direction !== 'horizontal' && findGaps(left)
  if (!turned) return undefined
  if (!isUpsideDown(left, turned.cuts)) return { turns: 1, ...turned }
  const cuts = turned.cuts.map((cut) => 1 - cut).reverse()
  return { turns: 3, lean: turned.lean, cuts }
}

/** Between lines there is more room than between characters. Looks at one patch after the other. */
function textDirection({ width, height, dots }: Ink): 'horizontal' | 'vertical' | 'unclear' {
  const size = Math.round(Math.max(width, height) / 8)
  let emptyRows = 0
  let emptyColumns = 0
  for (let top = 0; top + size <= height; top += size) {
    for (let left = 0; left + size <= width; left += size) {
      const rows = new Uint16Array(size)
      const columns = new Uint16Array(size)
      for (let i = 0; i < size * size; i += 1) {
        const [x, y] = [i % size, Math.floor(i / size)]
        const dot = dots[(top + y) * width + left + x]
        rows[y] += dot
        columns[x] += dot
      }
      const isWritten = rows.reduce((sum, count) => sum + count, 0) > size * size * 0.03
      if (!isWritten) continue
      emptyRows += rows.filter((count) => count <= size * 0.02).length
      emptyColumns += columns.filter((count) => count <= size * 0.02).length
    }
  }
  if (Math.abs(emptyRows - emptyColumns) < (emptyRows + emptyColumns) * 0.2) return 'unclear'
  return emptyRows > emptyColumns ? 'horizontal' : 'vertical'
}

/** Tries every lean that a hand-held photo may have, and takes the one with the widest gaps. */
function findGaps(ink: Ink): { lean: number; cuts: number[] } | undefined {
  let best: { lean: number; cuts: number[]; gap: number } | undefined
  for (let step = -8; step <= 8; step += 1) {
    const lean = step / 100
    const found = cutAtGaps(inkPerColumn(ink, lean), ink.height)
    if (found && found.gap > (best?.gap ?? 0)) best = { lean, ...found }
  }
  return best && { lean: best.lean, cuts: best.cuts }
}

function inkPerColumn({ width, height, dots }: Ink, lean: number): Uint32Array {
  const counts = new Uint32Array(width)
  for (let y = 0; y < height; y += 1) {
    const shift = Math.round((y - height / 2) * lean)
    for (let x = 0; x < width; x += 1) if (dots[y * width + x]) counts[x + shift] += 1
  }
  return counts
}

function cutAtGaps(counts: Uint32Array, height: number) {
  const width = counts.length
  const columns: Array<{ from: number; to: number }> = []
  let gap = width
  counts.forEach((count, x) => {
    if (count <= height * straySpots) return void (gap += 1)
    if (gap >= width * narrowestGap) columns.push({ from: x, to: x })
    columns.at(-1)!.to = x
    gap = 0
  })

  const written = columns.filter(({ from, to }) => to - from >= width * narrowestColumn)
  const widths = written.map(({ from, to }) => to - from)
  const isEven = Math.min(...widths) > Math.max(...widths) * 0.6
  if (written.length < 2 || written.length > mostColumns || !isEven) return undefined
  const gaps = written.slice(1).map(({ from }, index) => ({ from: written[index].to, to: from }))
  return {
    cuts: [0, ...gaps.map(({ from, to }) => (from + to) / 2 / width), 1],
    gap: Math.min(...gaps.map(({ from, to }) => to - from)),
  }
}

/** Lines begin at the left and pages at the top, and both end anywhere: most ink is up and left. */
function isUpsideDown({ width, height, dots }: Ink, cuts: number[]): boolean {
  const rows = new Uint32Array(height)
  const columns = new Uint32Array(width)
  dots.forEach((dot, i) => {
    rows[Math.floor(i / width)] += dot
    columns[i % width] += dot
  })
  const offsets = cuts.slice(1).map((to, index) => {
    const column = columns.subarray(cuts[index] * width, to * width)
    return offCentre(column, height * straySpots)
  })
  const sideways = offsets.reduce((sum, offset) => sum + offset, 0) / offsets.length
  return sideways + offCentre(rows, width * straySpots) > 0
}

/** Where the middle of the ink lies between its ends: 0 is half way, below 0 nearer to the start. */
function offCentre(counts: Uint32Array, stray: number): number {
  const isWritten = (count: number) => count > stray
  const first = counts.findIndex(isWritten)
  const last = counts.findLastIndex(isWritten)
  let ink = 0
  let moment = 0
  for (let i = first; i <= last; i += 1) {
    ink += counts[i]
    moment += counts[i] * (i - first)
  }
  return moment / ink / (last - first) - 0.5
}
