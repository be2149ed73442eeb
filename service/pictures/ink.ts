/** Where a reduced picture of a page is written on: 1 for ink, 0 for paper and whatever is around. */
export interface Ink {
  width: number
  height: number
  dots: Uint8Array
}

/** How much darker than its surroundings ink is, and how much darker than paper a desk is. */
const darkerThanPaper = 0.9
const deskBelow = 0.6

/** Compares every dot with the mean around it, so that shadows on the page don't count as ink. */
export function findInk(pixels: Uint8ClampedArray, width: number, height: number): Ink {
  const grey = new Uint8Array(width * height)
  for (let i = 0; i < grey.length; i += 1) {
    grey[i] = (pixels[i * 4] * 3 + pixels[i * 4 + 1] * 6 + pixels[i * 4 + 2]) / 10
  }
  const means = blur(grey, width, height, Math.round(Math.max(width, height) / 50))
  const paper = [...means].sort((a, b) => a - b)[Math.floor(means.length * 0.9)]
  const dots = grey.map((value, i) =>
    Number(means[i] > paper * deskBelow && value < means[i] * darkerThanPaper),
  )
  return { width, height, dots }
}

/** The mean of the square around every dot. */
function blur(grey: Uint8Array, width: number, height: number, radius: number): Float32Array {
  // sums[y][x] is the sum of everything above and left of it.
  const sums = new Float64Array((width + 1) * (height + 1))
  for (let y = 0; y < height; y += 1) {
    let row = 0
    for (let x = 0; x < width; x += 1) {
      row += grey[y * width + x]
      sums[(y + 1) * (width + 1) + x + 1] = sums[y * (width + 1) + x + 1] + row
    }
  }
  return Float32Array.from(grey, (_, i) => {
    const x = i % width
    const y = Math.floor(i / width)
    const [left, right] = [Math.max(0, x - radius), Math.min(width, x + radius + 1)]
    const [top, bottom] = [Math.max(0, y - radius), Math.min(height, y + radius + 1)]
    const at = (row: number, column: number) => sums[row * (width + 1) + column]
    const sum = at(bottom, right) - at(top, right) - at(bottom, left) + at(top, left)
    return sum / ((right - left) * (bottom - top))
  })
}

/** The page turned to the left by a quarter. */
export function turnLeft({ width, height, dots }: Ink): Ink {
  const turned = dots.map((_, i) => {
    const [x, y] = [i % height, Math.floor(i / height)]
    return dots[x * width + (width - 1 - y)]
  })
  return { width: height, height: width, dots: turned }
}
