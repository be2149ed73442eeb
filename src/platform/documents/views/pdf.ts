import { getDocument, PDFWorker, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
import PdfReader from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

/**
 * Files that pdf.js fetches on demand: character maps for Chinese fonts that are not embedded,
 * decoders for scans, and symbol fonts.
 */
const extras = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/{Adobe-GB1,GB,UniGB}*.bcmap',
    '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
    '/node_modules/pdfjs-dist/standard_fonts/Foxit{Dingbats,Symbol}.pfb',
  ],
  { query: '?url&no-inline', import: 'default', eager: true },
)

class ExtraFiles {
  async fetch({ filename }: { filename: string }) {
    const path = Object.keys(extras).find((name) => name.endsWith(`/${filename}`))
    if (!path) throw new Error(`pdf: no ${filename}`)
    return new Uint8Array(await (await fetch(extras[path])).arrayBuffer())
  }
}

/** `opened` rejects for a damaged or password-protected file. */
export async function readPdf(file: File) {
  const data = await file.arrayBuffer()
  const port = new PdfReader()
  const task = getDocument({
    data,
    worker: PDFWorker.create({ port }),
    BinaryDataFactory: ExtraFiles,
    useWorkerFetch: false,
    isEvalSupported: false,
  })
  const close = () => void task.destroy().finally(() => port.terminate())
  return { opened: task.promise, close }
}

/** A larger canvas stays blank on some phones. */
const maxPixels = 16_000_000

/** Renders one page to a canvas that is `width` pixels wide. */
export async function drawPage(
  pdf: PDFDocumentProxy,
  number: number,
  width: number,
  signal?: AbortSignal,
) {
  const page = await pdf.getPage(number)
  signal?.throwIfAborted()
  const size = page.getViewport({ scale: 1 })
  const largest = Math.sqrt(maxPixels / (size.width * size.height))
  const viewport = page.getViewport({ scale: Math.min(width / size.width, largest) })
  const canvas = document.createElement('canvas')
  canvas.width = Math.floor(viewport.width)
  canvas.height = Math.floor(viewport.height)
  const drawing = page.render({ canvas, viewport })
  signal?.addEventListener('abort', () => drawing.cancel())
  await drawing.promise
  return canvas
}
