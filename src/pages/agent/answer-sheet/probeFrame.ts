/** What a small picture of the camera's view says about the card in it. */
export interface ProbeMeasures {
  /** Shares of the view that are as bright as paper, and as dark as ink. */
  paperRatio: number
  inkRatio: number
  /** The brightness of each field of a grid, from 0 to 255. */
  signature: number[]
}

const gridSide = 16
const inkBrightness = 90
const paperBrightness = 170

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
      sums[field] += brightness
      counts[field] += 1
    }
  }
  return {
    paperRatio: paper / (width * height),
    inkRatio: ink / (width * height),
    signature: Array.from(sums, (sum, field) => sum / counts[field]),
  }
}
