import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { DOMRect, ImageData, type Canvas, type SKRSContext2D } from '@napi-rs/canvas'
import { encode } from 'uqr'

/** As shapes, which stay sharp at any size. */
export function drawQrCode(
  pen: SKRSContext2D,
  text: string,
  { left, top, size: side }: { left: number; top: number; size: number },
) {
  const { data, size } = encode(text, { ecc: 'M', border: 0 })
  const dot = side / size
  pen.fillStyle = 'black'
  pen.beginPath()
  data.forEach((line, row) =>
    line.forEach((isDark, column) => {
      if (isDark) pen.rect(left + column * dot, top + row * dot, dot, dot)
    }),
  )
  pen.fill()
}

export interface Point {
  x: number
  y: number
}

/** The text of a QR code, and its corners as they were printed: top left, top right and so on. */
export interface QrCode {
  text: string
  corners: Point[]
}

const detector = loadDetector()

export async function findQrCode(picture: Canvas): Promise<QrCode | undefined> {
  const pixels = picture.getContext('2d').getImageData(0, 0, picture.width, picture.height)
  const [code] = await (await detector).detect(pixels as unknown as ImageBitmap)
  return code && { text: code.rawValue, corners: code.cornerPoints }
}

async function loadDetector() {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill')
  // The library expects these classes of a browser.
  Object.assign(globalThis, { ImageData, DOMRectReadOnly: DOMRect })
  // It would fetch it from a public host.
  const reader = createRequire(createRequire(import.meta.url).resolve('barcode-detector')).resolve(
    'zxing-wasm/reader/zxing_reader.wasm',
  )
  const wasm = await readFile(reader)
  prepareZXingModule({ overrides: { wasmBinary: wasm.buffer as ArrayBuffer } })
  return new BarcodeDetector({ formats: ['qr_code'] })
}
