import { createCanvas, type Canvas, type Image } from '@napi-rs/canvas'

/** A binary image of a page: 1 for ink, 0 for paper and background. */
export interface Ink {
  width: number
  height: number
  pixels: Uint8Array
}

/** Large enough to tell lines from gaps, small enough to scan every pixel. */
const longestSide = 900
/** Brightness ratios: of ink to its surroundings, and of a desk to the paper. */
const darkerThanPaper = 0.85
const deskBelow = 0.6

export function findInk(picture: Image | Canvas): Ink {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height))
  const width = Math.round(picture.width * scale)
  const height = Math.round(picture.height * scale)
  const page = resize(picture, width, height)
  // Each pixel is compared with its surroundings, so that shadows don't count as ink.
  const blurred = resize(resize(page, Math.ceil(width / 20), Math.ceil(height / 20)), width, height)

  const grey = readGrey(page)
  const around = readGrey(blurred)
  const paper = around.toSorted()[Math.floor(around.length * 0.9)]
  const pixels = grey.map((value, i) =>
    Number(around[i] > paper * deskBelow && value < around[i] * darkerThanPaper),
  )
  return { width, height, pixels }
}

function resize(picture: Image | Canvas, width: number, height: number): Canvas {
  const canvas = createCanvas(width, height)
  const context = canvas.getContext('2d')
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, 0, 0, width, height)
  return canvas
}

function readGrey(canvas: Canvas): Uint8Array {
  const { data } = canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height)
  const grey = new Uint8Array(data.length / 4)
  for (let i = 0; i < grey.length; i += 1) {
    grey[i] = (data[i * 4] * 3 + data[i * 4 + 1] * 6 + data[i * 4 + 2]) / 10
  }
  return grey
}

/** The page turned to the left by a quarter. */
export function turnLeft({ width, height, pixels }: Ink): Ink {
  const turned = new Uint8Array(pixels.length)
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      turned[(width - 1 - x) * height + y] = pixels[y * width + x]
    }
  }
  return { width: height, height: width, pixels: turned }
}
