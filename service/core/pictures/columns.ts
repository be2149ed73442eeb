import { turnLeft, type Ink } from './ink'

export interface Columns {
  /** Quarter turns to the left that bring the page upright. */
  turns: 0 | 1 | 3
  /** The skew of the upright page: its columns shift this far left for each pixel down. */
  skew: number
  /** The column boundaries, as fractions of the upright page's width. */
  cuts: number[]
}

/** A run of pixel rows or columns that contain ink. */
interface Span {
  from: number
  to: number
}

/** The minimum gap between columns, as a fraction of the page's width. */
const minGap = 0.012
/** Anything narrower is a frame, a shadow or a margin note. */
const minColumnWidth = 0.12
const maxColumns = 4
/** The skews to try: the range of a hand-held photo. */
const skews = Array.from({ length: 33 }, (_, step) => (step - 16) / 200)

/** The columns of a page photographed upright or sideways; undefined if it has only one. */
export function findColumns(ink: Ink): Columns | undefined {
  const upright = findUpright(ink)
  if (upright) return { turns: 0, ...upright }
  const left = turnLeft(ink)
  const turned = findUpright(left)
  if (!turned) return undefined
  if (!isUpsideDown(left, turned.cuts)) return { turns: 1, ...turned }
  return { turns: 3, skew: turned.skew, cuts: turned.cuts.map((cut) => 1 - cut).reverse() }
}

/** Looks for vertical white gaps with lines of text on both sides. */
function findUpright(ink: Ink) {
  const found = skews.flatMap((skew) => {
    const columns = findSpans(inkPerColumn(ink, skew))
    return columns ? { skew, columns, gap: Math.min(...gapsBetween(columns)) } : []
  })
  const widest = Math.max(...found.map(({ gap }) => gap))
  const lines = turnLeft(ink)
  const [best] = found
    .filter(({ gap }) => gap > widest / 2)
    .map((entry) => ({ ...entry, contrast: contrastOf(inkPerColumn(lines, entry.skew)) }))
    .sort((a, b) => b.contrast - a.contrast)
  if (!best || !isHorizontalText(ink, best.columns, best.skew)) return undefined
  const middles = best.columns.slice(1).map(({ from }, i) => (best.columns[i].to + from) / 2)
  return { skew: best.skew, cuts: [0, ...middles.map((x) => x / ink.width), 1] }
}

/** Highest when the skew matches the text lines, so that ink and gaps separate cleanly. */
const contrastOf = (counts: Uint32Array) => counts.reduce((sum, count) => sum + count ** 2, 0)

function inkPerColumn({ width, height, pixels }: Ink, skew: number): Uint32Array {
  const counts = new Uint32Array(width)
  for (let y = 0; y < height; y += 1) {
    const shift = Math.round((y - height / 2) * skew)
    const from = Math.max(0, -shift)
    const to = Math.min(width, width - shift)
    for (let x = from; x < to; x += 1) counts[x + shift] += pixels[y * width + x]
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
    if (gap >= width * minGap) return void pieces.push({ from, to })
    widestWithin = Math.max(widestWithin, gap)
    pieces.at(-1)!.to = to
  })

  const isWide = ({ from, to }: Span) => to - from >= width * minColumnWidth
  const columns = pieces
    .slice(pieces.findIndex(isWide), pieces.findLastIndex(isWide) + 1)
    // A line drawn between columns is part of the gap.
    .filter(({ from, to }) => to - from >= width * minGap)
  const widths = columns.map(({ from, to }) => to - from)
  const areAlike = Math.min(...widths) > Math.max(...widths) * 0.6
  if (columns.length < 2 || columns.length > maxColumns || !areAlike) return undefined
  // Vertically aligned characters leave narrow gaps too.
  return Math.min(...gapsBetween(columns)) > widestWithin * 1.5 ? columns : undefined
}

/** The runs that have at least a quarter of the ink of a typical written row or column. */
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

/** Whether the text runs horizontally: gaps between lines are wider than between characters. */
function isHorizontalText(ink: Ink, columns: Span[], skew: number): boolean {
  const size = Math.round(Math.max(ink.width, ink.height) / 10)
  const room = (patch: Ink) =>
    gapsBetween(strokesOf(inkPerColumn(patch, skew))).reduce((sum, gap) => sum + gap ** 2, 0)
  let betweenLines = 0
  let betweenCharacters = 0
  for (let top = 0; top + size <= ink.height; top += size) {
    const shift = Math.round((top + size / 2 - ink.height / 2) * skew)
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

function cut({ width, pixels }: Ink, left: number, top: number, size: number): Ink {
  const patch = new Uint8Array(size * size)
  for (let y = 0; y < size; y += 1) {
    const start = (top + y) * width + left
    patch.set(pixels.subarray(start, start + size), y * size)
  }
  return { width: size, height: size, pixels: patch }
}

/** Text starts at the top left, so an upright page has most of its ink there. */
function isUpsideDown(ink: Ink, cuts: number[]): boolean {
  const columns = inkPerColumn(ink, 0)
  const offsets = cuts
    .slice(1)
    .map((to, i) => offCentre(columns.slice(cuts[i] * ink.width, to * ink.width)))
  const sideways = offsets.reduce((sum, offset) => sum + offset, 0) / offsets.length
  return sideways + offCentre(inkPerColumn(turnLeft(ink), 0)) > 0
}

/** The ink's centre of mass within its extent: 0 is the middle, below 0 nearer the start. */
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
