/** What a small picture of the camera's view says about the card in it. */
export interface ProbeMeasures {
  /** Shares of the view that are as bright as paper, and as dark as ink. */
  paperRatio: number
  inkRatio: number
  /**
   * How much ink there is in each field of a grid that lies on the paper, from 0 to 255, and where
   * the paper is. Another pupil's marks change it by more than a hand that trembles, and the light of
   * the room hardly at all.
   */
  signature: number[]
}

const gridSide = 16
const inkBrightness = 90
const paperBrightness = 170
/** A field is full when a quarter of it is ink: few marks cover more. */
const fullField = 0.25
/** What a pixel counts by which the paper moves: a card that slides doesn't lie still. */
const placeWeight = 100

export function analyzeProbeFrame(
  pixels: Uint8ClampedArray,
  width: number,
  height: number,
): ProbeMeasures {
  const paper = { count: 0, x: 0, y: 0, xx: 0, yy: 0, xy: 0 }
  /** The x and the y of each pixel in turn. A growing array would take many times longer. */
  const ink = new Uint16Array(width * height * 2)
  let inkLength = 0
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const at = (y * width + x) * 4
      const brightness = (pixels[at] * 3 + pixels[at + 1] * 6 + pixels[at + 2]) / 10
      if (brightness <= inkBrightness) {
        ink[inkLength] = x
        ink[inkLength + 1] = y
        inkLength += 2
      }
      if (brightness < paperBrightness) continue
      paper.count += 1
      paper.x += x
      paper.y += y
      paper.xx += x * x
      paper.yy += y * y
      paper.xy += x * y
    }
  }
  const sheet = sheetOf(paper)
  return {
    paperRatio: paper.count / (width * height),
    inkRatio: inkLength / 2 / (width * height),
    signature: [
      ...inkOn(sheet, ink.subarray(0, inkLength)),
      sheet.x * placeWeight,
      sheet.y * placeWeight,
    ],
  }
}

/** Sums over some pixels. */
type Spread = Record<'count' | 'x' | 'y' | 'xx' | 'yy' | 'xy', number>

/** A rectangle by its middle, its sides, and its tilt of at most 45 degrees. */
type Sheet = ReturnType<typeof sheetOf>

/** The rectangle over which the pixels are spread; a few that lie elsewhere hardly matter. */
function sheetOf({ count, ...sums }: Spread) {
  const mean = (sum: number) => sum / (count || 1)
  const [x, y] = [mean(sums.x), mean(sums.y)]
  const [xx, yy, xy] = [mean(sums.xx) - x * x, mean(sums.yy) - y * y, mean(sums.xy) - x * y]
  const tilt = Math.atan((2 * xy) / (xx - yy)) / 2 || 0
  const [cos, sin] = [Math.cos(tilt), Math.sin(tilt)]
  // The variance of an even spread is a twelfth of the side's square.
  const side = (variance: number) => Math.sqrt(12 * variance)
  return {
    x,
    y,
    cos,
    sin,
    width: side(cos * cos * xx + 2 * cos * sin * xy + sin * sin * yy),
    height: side(sin * sin * xx - 2 * cos * sin * xy + cos * cos * yy),
  }
}

function inkOn({ x, y, cos, sin, width, height }: Sheet, ink: Uint16Array): number[] {
  const fields = Array<number>(gridSide ** 2).fill(0)
  for (let at = 0; at < ink.length; at += 2) {
    const right = ink[at] - x
    const down = ink[at + 1] - y
    const column = Math.floor(((cos * right + sin * down) / width + 0.5) * gridSide)
    const row = Math.floor(((cos * down - sin * right) / height + 0.5) * gridSide)
    const isOnSheet = column >= 0 && column < gridSide && row >= 0 && row < gridSide
    if (isOnSheet) fields[row * gridSide + column] += 1
  }
  const full = (width * height * fullField) / gridSide ** 2
  return fields.map((count) => Math.min(1, count / full || 0) * 255)
}
