import { extractOrientation, type Orientation } from './orientation'

export interface Clip {
  left: number
  top: number
  width: number
  height: number
}

export interface Edit {
  /** 0 to 100. */
  quality?: number
  /** In pixels of the picture as shown upright. */
  clip?: Clip
  /** Clockwise, after clipping. */
  rotate?: 0 | 90 | 180 | 270
  /** The shorter side of a larger picture is reduced to this. */
  shortSide?: number
}

type Frame = ImageBitmap | VideoFrame
/** A decoded frame is consumed: it is closed as soon as it has been drawn. */
export type Source = Blob | Frame

/** A larger canvas stays empty on iPhones. */
const maxPixels = 4096 * 4096

/** A new JPEG picture. Runs in the worker, and on the page where workers have no canvas. */
export async function editPicture(source: Source, edit: Edit): Promise<Blob> {
  const { image, orientation } = await decode(source, edit)
  let canvas
  try {
    canvas = draw(image, orientation, edit, source instanceof Blob)
  } finally {
    image.close()
  }
  return encode(canvas, edit.quality ?? 80)
}

async function decode(
  source: Source,
  { shortSide, clip }: Edit,
): Promise<{ image: Frame; orientation: Orientation }> {
  if (!(source instanceof Blob)) return { image: source, orientation: 'up' }
  const { orientation, unrotated } = await extractOrientation(source)
  const small = shortSide && !clip && (await decodeReduced(unrotated, shortSide))
  return { image: small || (await createImageBitmap(unrotated)), orientation }
}

/**
 * Some browsers can decode a JPEG at a fraction of its size, in less time and with little memory.
 * Undefined where they cannot, or when the result would be too small.
 */
async function decodeReduced(file: Blob, shortSide: number): Promise<Frame | undefined> {
  if (typeof ImageDecoder === 'undefined') return undefined
  // The browser takes the largest fraction that fits into this area.
  const side = 2 * shortSide
  const data = await file.arrayBuffer()
  try {
    const decoder = new ImageDecoder({
      type: file.type,
      data,
      transfer: [data],
      desiredWidth: side,
      desiredHeight: side,
    })
    const { image } = await decoder.decode()
    decoder.close()
    if (Math.min(image.displayWidth, image.displayHeight) >= shortSide) return image
    image.close()
  } catch {
    // The file's type may be missing or wrong; the usual decoder finds out by itself.
  }
  return undefined
}

const sizeOf = (image: Frame): Size =>
  'displayWidth' in image ? { width: image.displayWidth, height: image.displayHeight } : image

function draw(image: Frame, orientation: Orientation, edit: Edit, mayBeTransparent: boolean) {
  const stored = sizeOf(image)
  const [direction, mirrored] = orientation.split('-')
  const exifRotation = { up: 0, right: 90, down: 180, left: 270 }[direction]!
  const upright = rotatedSize(exifRotation, stored)
  const clip = within(upright, edit.clip)
  const result = rotatedSize(edit.rotate ?? 0, clip)
  const scale = Math.min(
    1,
    Math.sqrt(maxPixels / (result.width * result.height)),
    (edit.shortSide ?? Infinity) / Math.min(result.width, result.height),
  )

  const canvas = newCanvas(
    Math.max(1, Math.round(result.width * scale)),
    Math.max(1, Math.round(result.height * scale)),
  )
  // A software canvas: for one draw and one read, the round trip to the GPU only costs time.
  const context = canvas.getContext('2d', { willReadFrequently: true }) as
    | OffscreenCanvasRenderingContext2D
    | CanvasRenderingContext2D
  // JPEG would turn transparent areas black.
  context.fillStyle = '#fff'
  if (mayBeTransparent) context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  // Transforms apply bottom to top: mirror, rotate upright, clip, rotate, scale down.
  context.scale(canvas.width / result.width, canvas.height / result.height)
  context.transform(...rotationMatrix(edit.rotate ?? 0, clip))
  context.translate(-clip.left, -clip.top)
  context.transform(...rotationMatrix(exifRotation, stored))
  if (mirrored) context.transform(-1, 0, 0, 1, stored.width, 0)
  context.drawImage(image, 0, 0)
  // WebKit sometimes draws nothing of a camera's frame, without an error: the page would be blank.
  const [, , , alpha] = context.getImageData(canvas.width >> 1, canvas.height >> 1, 1, 1).data
  if (!alpha) throw new Error('the picture was not drawn')
  return canvas
}

interface Size {
  width: number
  height: number
}

const rotatedSize = (degrees: number, { width, height }: Size): Size =>
  degrees % 180 ? { width: height, height: width } : { width, height }

type Matrix = [a: number, b: number, c: number, d: number, e: number, f: number]

/** Rotates and moves the picture back to the origin. Integers only, so that no pixel is blurred. */
function rotationMatrix(degrees: number, { width, height }: Size): Matrix {
  if (degrees === 90) return [0, 1, -1, 0, height, 0]
  if (degrees === 180) return [-1, 0, 0, -1, width, height]
  if (degrees === 270) return [0, -1, 1, 0, 0, width]
  return [1, 0, 0, 1, 0, 0]
}

function within({ width, height }: Size, clip: Clip = { left: 0, top: 0, width, height }): Clip {
  const left = Math.max(0, Math.round(clip.left))
  const top = Math.max(0, Math.round(clip.top))
  const right = Math.min(width, Math.round(clip.left + clip.width))
  const bottom = Math.min(height, Math.round(clip.top + clip.height))
  if (right <= left || bottom <= top) throw new Error('nothing of the picture is left')
  return { left, top, width: right - left, height: bottom - top }
}

export function newCanvas(width: number, height: number) {
  if (typeof OffscreenCanvas !== 'undefined') return new OffscreenCanvas(width, height)
  return Object.assign(document.createElement('canvas'), { width, height })
}

async function encode(canvas: OffscreenCanvas | HTMLCanvasElement, quality: number) {
  const options = { type: 'image/jpeg', quality: quality / 100 }
  const picture =
    'convertToBlob' in canvas
      ? await canvas.convertToBlob(options)
      : await new Promise<Blob | null>((resolve) =>
          canvas.toBlob(resolve, options.type, options.quality),
        )
  // Frees the canvas memory now instead of at the next garbage collection.
  canvas.width = canvas.height = 0
  if (!picture?.size) throw new Error('the picture could not be written')
  return picture
}
