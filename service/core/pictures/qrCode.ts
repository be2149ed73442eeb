import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Canvas, SKRSContext2D } from '@napi-rs/canvas'
import { encode } from 'uqr'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'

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

// By itself the reader would fetch this file from a public host.
const program = createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm')
prepareZXingModule({ overrides: { wasmBinary: readFileSync(program).buffer as ArrayBuffer } })

export async function findQrCode(picture: Canvas): Promise<QrCode | undefined> {
  const pixels = picture.getContext('2d').getImageData(0, 0, picture.width, picture.height)
  return (await findAll(pixels as unknown as ImageData))[0]
}

/** On a PNG or JPEG. */
export const findQrCodes = (picture: Buffer): Promise<QrCode[]> => findAll(new Uint8Array(picture))

async function findAll(picture: Parameters<typeof readBarcodes>[0]) {
  const found = await readBarcodes(picture, { formats: ['QRCode'] })
  return found.map(({ text, position: { topLeft, topRight, bottomRight, bottomLeft } }) => ({
    text,
    corners: [topLeft, topRight, bottomRight, bottomLeft],
  }))
}
