/** What a small picture of the camera's view says about the card in it. */
export interface ProbeMeasures {
  /** Shares of the view that are as bright as paper, and as dark as ink. */
  paperRatio: number
  inkRatio: number
  /**
   * How much ink there is in each field of a grid, from 0 to 255. Another pupil's marks change it by
   * more than a hand that trembles, and the light of the room hardly at all.
   */
  signature: number[]
}

const gridSide = 16
const inkBrightness = 90
const paperBrightness = 170
/** A field is full when a quarter of it is ink: few marks cover more. */
const fullField = 0.25

export function analyzeProbeFrame(
  pixels: Uint8ClampedArray,
  width: number,
  height: number,
): ProbeMeasures {
  let paper = 0
  const inks = new Uint32Array(gridSide ** 2)
  const sizes = new Uint32Array(gridSide ** 2)
  for (let y = 0; y < height; y += 1) {
    const row = Math.floor((y * gridSide) / height) * gridSide
    for (let x = 0; x < width; x += 1) {
      const at = (y * width + x) * 4
      const brightness = (pixels[at] * 3 + pixels[at + 1] * 6 + pixels[at + 2]) / 10
      const field = row + Math.floor((x * gridSide) / width)
      sizes[field] += 1
      if (brightness >= paperBrightness) paper += 1
      else if (brightness <= inkBrightness) inks[field] += 1
    }
  }
  return {
    paperRatio: paper / (width * height),
    inkRatio: inks.reduce((sum, ink) => sum + ink, 0) / (width * height),
    signature: Array.from(inks, (ink, field) => Math.min(1, ink / sizes[field] / fullField) * 255),
  }
}
