import { createRequire } from 'node:module'
import { dirname } from 'node:path'
import { createCanvas, GlobalFonts, type Canvas } from '@napi-rs/canvas'
import type { PDFPageProxy } from 'pdfjs-dist'
import { Refusal } from '@service/core/http/refusal'
import { kai } from './fonts'

/** Pixels on the longer side: small handwriting of a scanned page can still be read. */
const size = 2000

/** The pages of a PDF as pictures, in order. */
export async function drawPages(bytes: Buffer): Promise<Buffer[]> {
  const pdf = await openPdf(bytes)
  try {
    const pictures: Buffer[] = []
    for (let number = 1; number <= pdf.numPages; number += 1) {
      const canvas = await drawPage(await pdf.getPage(number))
      pictures.push(await canvas.encode('jpeg', 85))
    }
    return pictures
  } finally {
    await pdf.loadingTask.destroy()
  }
}

async function openPdf(bytes: Buffer) {
  const { getDocument, VerbosityLevel } = await import('pdfjs-dist/legacy/build/pdf.mjs')
  // Many PDFs name a Chinese font without embedding it. This one is the fallback.
  for (const family of ['serif', 'sans-serif']) GlobalFonts.setAlias(kai(), family)
  const folder = dirname(createRequire(import.meta.url).resolve('pdfjs-dist/package.json'))
  const opening = getDocument({
    data: new Uint8Array(bytes),
    verbosity: VerbosityLevel.ERRORS,
    cMapUrl: `${folder}/cmaps/`,
    standardFontDataUrl: `${folder}/standard_fonts/`,
    wasmUrl: `${folder}/wasm/`,
  })
  return opening.promise.catch((error: Error) => {
    const isLocked = error.name === 'PasswordException'
    throw new Refusal(
      400,
      isLocked ? 'PDF文件已加密，请去除密码后重新上传' : '该文件不是PDF或已损坏，请重新上传',
    )
  })
}

async function drawPage(page: PDFPageProxy): Promise<Canvas> {
  const { width, height } = page.getViewport({ scale: 1 })
  const viewport = page.getViewport({ scale: size / Math.max(width, height) })
  const canvas = createCanvas(Math.round(viewport.width), Math.round(viewport.height))
  // The library's types expect a browser canvas; this one has the same interface.
  await page.render({ canvas: canvas as unknown as HTMLCanvasElement, viewport }).promise
  page.cleanup()
  return canvas
}
