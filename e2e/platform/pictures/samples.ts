import { readFile, writeFile } from '@/platform/files'
import { processPicture } from '@/platform/pictures/workerPool'

/** Saved before the journey deletes it to imitate an older browser. */
const Canvas = OffscreenCanvas

const colours = { red: '#f00', green: '#0f0', blue: '#00f', yellow: '#ff0' }

/**
 * A photo of 64 × 32 pixels as the camera has stored it: red and green above blue and yellow. The
 * orientation, 1 to 8, says how the camera was held.
 */
export async function samplePhoto(orientation = 1): Promise<string> {
  const canvas = new Canvas(64, 32)
  const context = canvas.getContext('2d')!
  Object.values(colours).forEach((colour, index) => {
    context.fillStyle = colour
    context.fillRect((index % 2) * 32, index < 2 ? 0 : 16, 32, 16)
  })
  const photo = await canvas.convertToBlob({ type: 'image/jpeg', quality: 1 })
  return writeFile(
    'tmp',
    'photo.jpeg',
    new Blob([photo.slice(0, 2), exif(orientation), photo.slice(2)], { type: 'image/jpeg' }),
  )
}

/** The part of a JPEG file that holds nothing but the orientation. */
function exif(orientation: number) {
  const part = [0xffe1, 34, 0x4578, 0x6966, 0, 0x4d4d, 42, 0, 8, 1, 0x0112, 3, 0, 1, orientation]
  const data = new DataView(new ArrayBuffer(36))
  part.forEach((value, index) => data.setUint16(index * 2, value))
  return data.buffer
}

/** As useThumbnail makes it. */
export const reducePicture = async (path: string, shortSide: number) =>
  writeFile('tmp', 'small.jpeg', await processPicture(() => readFile(path), { shortSide }))

/** Size and corners of a picture, row by row, such as '64×32 red green blue yellow'. */
export async function describePicture(path: string): Promise<string> {
  const bitmap = await createImageBitmap(await readFile(path))
  const { width, height } = bitmap
  const context = new Canvas(width, height).getContext('2d', { willReadFrequently: true })!
  context.drawImage(bitmap, 0, 0)
  const corners = [
    [3, 3],
    [width - 3, 3],
    [3, height - 3],
    [width - 3, height - 3],
  ].map(([x, y]) => nameOf(context.getImageData(x, y, 1, 1).data))
  return `${width}×${height} ${corners.join(' ')}`
}

function nameOf(pixel: Uint8ClampedArray) {
  const hex = [...pixel.slice(0, 3)].map((part) => (part > 128 ? 'f' : '0')).join('')
  return Object.entries(colours).find(([, colour]) => colour === `#${hex}`)?.[0] ?? hex
}
