/*
 * Each route gets its bytes, has them drawn or cut, and replies with the addresses of the stored
 * JPEG pictures: one address for a text, a list for a file. Both routes that take a file read it
 * through readUpload, which refuses an address that storage doesn't know.
 */
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'
import { pictures } from '@service/core/pictures/background'
import { readStored, storeFile } from '@service/core/storage'
import { paper } from '@service/school/paper/sheets'
import { route } from '@service/school/route'

/** Converts typed text, PDFs and multi-column photos to one picture for each page. */
export const essayPictureRoutes = [
  route('POST', '/user/zw/info/text2Img', async (call) => {
    const essay = text(call.body.text).trim()
    if (!essay) throw new Refusal(400, '请输入作文内容')
    return storeFile(call, await paper.drawEssay(essay), 'jpg')
  }),

  route('POST', '/user/zw/info/file2Img', async (call) => {
    const pages = await pictures.drawPages(await readUpload(call, call.body.fileUrl))
    return pages.map((page) => storeFile(call, page, 'jpg'))
  }),

  route('POST', '/user/zw/info/splitByUrl', async (call) => {
    const columns = await pictures.splitPage(await readUpload(call, call.body.imgUrl))
    // The order of the columns is kept, and a page without columns gives an empty list.
    return columns.map((column) => storeFile(call, column, 'jpg'))
  }),
]

async function readUpload({ state }: Call, address: unknown): Promise<Buffer> {
  const file = await readStored(state, text(address))
  if (!file) throw new Refusal(400, '文件不存在，请重新上传')
  return file.bytes
}
