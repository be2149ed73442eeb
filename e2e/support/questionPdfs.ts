/*
 * Polls the service as a teacher until a question's PDF is no longer being made, then downloads it
 * and reduces it to the size and text of its pages. The poll leaves the latest address in a
 * variable outside it, from which the download starts once the poll has ended.
 */
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import { expect } from 'vitest'
import type { PdfKind } from '@/api/words/questionPdfs'
import type { LocalServer } from '@service/server'
import { callAsTeacher } from '@service/testing'

interface PdfPage {
  /** In millimetres: "210 × 297". */
  size: string
  /** Without blanks. */
  text: string
}

/** Has the service make the PDF of a question, and reads its pages. */
export async function readQuestionPdf(
  server: LocalServer,
  id: string,
  kind: PdfKind,
): Promise<PdfPage[]> {
  const call = await callAsTeacher(server)
  let address = ''
  const request = async () => {
    const { code, data } = await call('GET', `/user/zc/question/pdf/${id}/${kind}`)
    address = data?.pdfUrl
    // An error code ends the poll too, as it differs from 'Making'.
    return code === 200 ? data.status : code
  }
  await expect.poll(request, { timeout: 60_000, interval: 500 }).not.toBe('Making')
  const reply = await fetch(address)
  const pdf = await getDocument({ data: await reply.arrayBuffer(), verbosity: 0 }).promise
  const pages: PdfPage[] = []
  for (let number = 1; number <= pdf.numPages; number += 1) {
    const page = await pdf.getPage(number)
    const { items } = await page.getTextContent()
    // The view lists two corners in points, 72 to the inch; from a corner at 0, 0 the other is the
    // size: 595 × 842 gives 210 × 297.
    const [, , width, height] = page.view
    pages.push({
      size: [width, height].map((points) => Math.round((points / 72) * 25.4)).join(' × '),
      text: items.map((item) => ('str' in item ? item.str.replace(/\s/g, '') : '')).join(''),
    })
  }
  await pdf.loadingTask.destroy()
  return pages
}
