import {
  prepareZXingModule,
  purgeZXingModule,
  readBarcodes,
  type ReaderOptions,
} from 'zxing-wasm/reader'
import program from 'zxing-wasm/reader/zxing_reader.wasm?url'
import { readPixels, type CameraFrame } from '@/platform/camera/readPixels'

const options: ReaderOptions = {
  formats: ['QRCode', 'Code128', 'Code39', 'EAN13', 'EAN8'],
  // The next frame comes at once, so looking harder at this one only takes longer.
  tryHarder: false,
  tryInvert: false,
}
/** In pixels: enough for a code that takes a sixth of the frame. */
const longestSide = 800

/** By itself the reader would load its program from a public host. */
const overrides = { locateFile: () => program }

/** Does nothing when it has been loaded; a failure is forgotten, so that the next call tries again. */
export async function loadReader() {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    purgeZXingModule()
    throw error
  }
}

/** The text of the code that is nearest to the middle; empty when there is none. */
export async function decode(frame: CameraFrame): Promise<string> {
  const { clip } = frame
  const scale = Math.min(1, longestSide / Math.max(clip.width, clip.height))
  const [width, height] = [clip.width, clip.height].map((side) => Math.round(side * scale))
  const picture = readPixels(frame, width, height)
  await loadReader()
  const codes = await readBarcodes(picture, options)

  const distance = ({ position: { topLeft, bottomRight } }: (typeof codes)[number]) =>
    Math.hypot(topLeft.x + bottomRight.x - width, topLeft.y + bottomRight.y - height)
  const [nearest] = codes.sort((a, b) => distance(a) - distance(b))
  return nearest?.text ?? ''
}
