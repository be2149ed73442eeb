import { turnLeft, type Ink } from './ink'

export interface Columns {
  /** Quarter turns to the left that bring the page upright. */
  turns: 0 | 1 | 3
  /** How far the upright page leans: its columns move that much to the left for every dot down. */
  lean: number
  /** Where the columns begin and end, as parts of the upright page's width. */
  cuts: number[]
}

/** Written dots of a row or column, without white in between. */
interface Span {
  from: number
  to: number
}

/** The white gap between columns is at least this part of the page's width. */
const narrowestGap = 0.012
/** Less than this is a frame, a shadow or a note on the edge. */
const narrowestColumn = 0.12
const mostColumns = 4
/** Every lean that a hand-held photo may have. */
const leans = Array.from({ length: 33 }, (_, step) => (step - 16) / 200)

/** The columns of a page that was photographed upright or turned by a quarter; none in a plain one. */
export function findColumns(ink: Ink): Columns | undefined {
  const upright = findUpright(ink)
  if (upright) return { turns: 0, ...upright }
  const left = turnLeft(ink)
  const turned = findUpright(left)
  if (!turned) return undefined
  if (!isUpsideDown(left, turned.cuts)) return { turns: 1, ...turned }
  return { turns: 3, lean: turned.lean, cuts: turned.cuts.map((cut) => 1 - cut).reverse() }
}

/** Looks for white from top to bottom with lines of writing on both sides of it. */
function findUpright(ink: Ink) {
  const found = leans.flatMap((lean) => {
    const columns = findSpans(inkPerColumn(ink, lean))
    return columns ? { lean, columns, gap: Math.min(...gapsBetween(columns)) } : []
  })
  const widest = Math.max(...found.map(({ gap }) => gap))
  const lines = turnLeft(ink)
  const [best] = found
    .filter(({ gap }) => gap > widest / 2)
    .map((entry) => ({ ...entry, contrast: contrastOf(inkPerColumn(lines, entry.lean)) }))
    .sort((a, b) => b.contrast - a.contrast)
  if (!best || !runsAcross(ink, best.columns, best.lean)) return undefined
  const middles = best.columns.slice(1).map(({ from }, i) => (best.columns[i].to + from) / 2)
  return { lean: best.lean, cuts: [0, ...middles.map((x) => x / ink.width), 1] }
}

/** Sharpest when a page is seen exactly along its lines: all ink here, all white there. */
const contrastOf = (counts: Uint32Array) => counts.reduce((sum, count) => sum + count ** 2, 0)

function inkPerColumn({ width, height, dots }: Ink, lean: number): Uint32Array {
  const counts = new Uint32Array(width)
  for (let y = 0; y < height; y += 1) {
    const shift = Math.round((y - height / 2) * lean)
    const from = Math.max(0, -shift)
    const to = Math.min(width, width - shift)
    for (let x = from; x < to; x += 1) counts[x + shift] += dots[y * width + x]
  }
  return counts
}

function findSpans(counts: Uint32Array): Span[] | undefined {
  const width = counts.length
  const strokes = strokesOf(counts)
  const pieces: Span[] = []
  let widestWithin = 0
  strokes.forEach(({ from, to }, i) => {
    const gap = i ? from - strokes[i - 1].to : width
    if (gap >= width * narrowestGap) return void pieces.push({ from, to })
    widestWithin = Math.max(widestWithin, gap)
    pieces.at(-1)!.to = to
  })

  const isWide = ({ from, to }: Span) => to - from >= width * narrowestColumn
  const columns = pieces
    .slice(pieces.findIndex(isWide), pieces.findLastIndex(isWide) + 1)
    // A line drawn between columns is part of the gap.
    .filter(({ from, to }) => to - from >= width * narrowestGap)
  const widths = columns.map(({ from, to }) => to - from)
  const areAlike = Math.min(...widths) > Math.max(...widths) * 0.6
  if (columns.length < 2 || columns.length > mostColumns || !areAlike) return undefined
  // Characters that stand below each other leave white between them, too.
  return Math.min(...gapsBetween(columns)) > widestWithin * 1.5 ? columns : undefined
}

/** What has at least a quarter of the ink that a written row or column usually has. */
function strokesOf(counts: Uint32Array): Span[] {
  const white = counts.toSorted()[Math.floor(counts.length * 0.75)] / 4
  const strokes: Span[] = []
  counts.forEach((count, i) => {
    if (count <= white) return
    if (strokes.at(-1)?.to === i) strokes.at(-1)!.to = i + 1
    else strokes.push({ from: i, to: i + 1 })
  })
  return strokes
}

const gapsBetween = (spans: Span[]) => spans.slice(1).map(({ from }, i) => from - spans[i].to)

/** Between lines there is more room than between characters. Looks at one patch after the other. */
function runsAcross(ink: Ink, columns: Span[], lean: number): boolean {
  const size = Math.round(Math.max(ink.width, ink.height) / 10)
  const room = (patch: Ink) =>
    gapsBetween(strokesOf(inkPerColumn(patch, lean))).reduce((sum, gap) => sum + gap ** 2, 0)
  let betweenLines = 0
  let betweenCharacters = 0
  for (let top = 0; top + size <= ink.height; top += size) {
    const shift = Math.round((top + size / 2 - ink.height / 2) * lean)
    for (const { from, to } of columns) {
      for (let left = from; left + size <= to; left += size) {
        const patch = cut(ink, Math.max(0, left - shift), top, size)
        betweenCharacters += room(patch)
        betweenLines += room(turnLeft(patch))
      }
    }
  }
  return betweenLines > betweenCharacters
}

function cut({ width, dots }: Ink, left: number, top: number, size: number): Ink {
  const patch = new Uint8Array(size * size)
  for (let y = 0; y < size; y += 1) {
    const start = (top + y) * width + left
    patch.set(dots.subarray(start, start + size), y * size)
  }
  return { width: size, height: size, dots: patch }
}

/** Lines begin at the left and pages at the top, and both end anywhere: most ink is up and left. */
function isUpsideDown(ink: Ink, cuts: number[]): boolean {
  const columns = inkPerColumn(ink, 0)
  const offsets = cuts
    .slice(1)
    .map((to, i) => offCentre(columns.slice(cuts[i] * ink.width, to * ink.width)))
  const sideways = offsets.reduce((sum, offset) => sum + offset, 0) / offsets.length
  return sideways + offCentre(inkPerColumn(turnLeft(ink), 0)) > 0
}

/** Where the middle of the ink lies between its ends: 0 is half way, below 0 nearer to the start. */
function offCentre(counts: Uint32Array): number {
  const strokes = strokesOf(counts)
  const { from } = strokes[0]
  const { to } = strokes.at(-1)!
  let ink = 0
  let moment = 0
  for (let i = from; i < to; i += 1) {
    ink += counts[i]
    moment += counts[i] * (i - from)
  }
  return moment / ink / (to - from) - 0.5
}
