/** What a small picture of the camera's view says about the card in it. */
export interface ProbeMeasures {
  /** Shares of the view that are as bright as paper, and as dark as ink. */
  paperRatio: number
  inkRatio: number
  /**
   * The brightness of each field of a grid. Whatever is brighter than paper or darker than ink counts
   * as these, so that a cloud or the camera's exposure doesn't pass for another card.
   */
  signature: number[]
}

const gridSide = 16
const inkBrightness = 90
const paperBrightness = 170
/** With this, two views of a card in a hand that hardly moves differ by less than 6. */
const contrast = 2

export function analyzeProbeFrame(
  pixels: Uint8ClampedArray,
  width: number,
  height: number,
): ProbeMeasures {
  let [paper, ink] = [0, 0]
  const sums = new Float64Array(gridSide ** 2)
  const counts = new Uint32Array(gridSide ** 2)
  for (let y = 0; y < height; y += 1) {
    const row = Math.floor((y * gridSide) / height) * gridSide
    for (let x = 0; x < width; x += 1) {
      const at = (y * width + x) * 4
      const brightness = (pixels[at] * 3 + pixels[at + 1] * 6 + pixels[at + 2]) / 10
      if (brightness >= paperBrightness) paper += 1
      else if (brightness <= inkBrightness) ink += 1
      const field = row + Math.floor((x * gridSide) / width)
      sums[field] += Math.min(paperBrightness, Math.max(inkBrightness, brightness))
      counts[field] += 1
    }
  }
  return {
    paperRatio: paper / (width * height),
    inkRatio: ink / (width * height),
    signature: Array.from(sums, (sum, field) => (sum / counts[field]) * contrast),
  }
}
