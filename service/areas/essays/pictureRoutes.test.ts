// @vitest-environment node
import { createCanvas, loadImage, PDFDocument } from '@napi-rs/canvas'
import { describe, expect, it } from 'vitest'
import { readStored, storeFile } from '@service/core/storage'
import { startTestService, timeToDraw } from '@service/testing'

const { server, call } = await startTestService()

/**
 * Returns the address under which the routes can find the file.
 */
const store = (bytes: Buffer, suffix: string) => storeFile(server, bytes, suffix)

/**
 * Loads the stored picture itself, so the tests measure what was really drawn.
 */
async function sizeOf(address: string) {
  const { width, height } = await loadImage((await readStored(server.state, address))!.bytes)
  return { width, height }
}

describe('typed text', timeToDraw, () => {
  const draw = async (text?: string) => call('POST', '/user/zw/info/text2Img', { text })

  it('becomes a sheet as long as the text needs', async () => {
    const short = await sizeOf((await draw('春天来了。')).data)
    const long = await sizeOf((await draw('春天来了，小草绿了。\n'.repeat(60))).data)
    // The width is fixed and only the height grows. The 60 lines have to take more than 60 pixels
    // each on average, 3600 in all.
    expect(long.width).toBe(short.width)
    expect(long.height).toBeGreaterThan(60 * 60)
  })

  it('is refused when it is empty', async () => {
    // The last text has only white space, which the route trims before it checks for an empty
    // text.
    for (const text of [undefined, '', ' \n']) expect((await draw(text)).code).toBe(400)
  })
})

describe('a document', timeToDraw, () => {
  const convert = (fileUrl: string) => call('POST', '/user/zw/info/file2Img', { fileUrl })

  it('becomes one picture a page, in order', async () => {
    const pdf = new PDFDocument()
    // Each page has a width of its own, so the shape of a picture tells which page it came from.
    for (const width of [300, 600, 900]) {
      pdf.beginPage(width, 900)
      pdf.endPage()
    }
    const { data } = await convert(store(pdf.close(), 'pdf'))
    const sizes = await Promise.all(data.map(sizeOf))
    // Compares proportions, not pixels, so the scale of the drawing doesn't matter: 300 / 900 is a
    // third.
    expect(sizes.map(({ width, height }) => width / height)).toEqual([
      expect.closeTo(1 / 3),
      expect.closeTo(2 / 3),
      1,
    ])
  })

  it('that is no PDF, or is not in storage, is refused with a readable message', async () => {
    // The suffix says PDF but the bytes don't, so it is the content that gets refused.
    const text = store(Buffer.from('春天'), 'pdf')
    expect(await convert(text)).toMatchObject({ code: 400, msg: expect.stringContaining('PDF') })
    expect((await convert('https://elsewhere.example/a.pdf')).code).toBe(400)
  })
})

describe('a photo of a page', timeToDraw, () => {
  const split = (imgUrl: string) => call('POST', '/user/zw/info/splitByUrl', { imgUrl })

  it('is cut into its columns in reading order, and a page without columns is left alone', async () => {
    const { data: oneColumn } = await call('POST', '/user/zw/info/text2Img', {
      text: '春天来了，小草绿了，花儿也都开了。'.repeat(30),
    })
    // An empty list means that there was nothing to cut, and is not an error.
    expect((await split(oneColumn)).data).toEqual([])

    const essay = await loadImage((await readStored(server.state, oneColumn))!.bytes)
    // The same sheet twice, side by side, gives a photo with two columns.
    const photo = createCanvas(essay.width * 2, essay.height)
    const context = photo.getContext('2d')
    context.drawImage(essay, 0, 0)
    context.drawImage(essay, essay.width, 0)
    context.fillStyle = 'red'
    // The red corner marks the left column, which has to come first. Without it, both columns
    // would look the same and a wrong order would go unnoticed.
    context.fillRect(0, 0, 40, 40)
    const { data: columns } = await split(store(await photo.encode('jpeg'), 'jpg'))
    expect(await Promise.all(columns.map(firstDot))).toEqual(['red', 'white'])
  })

  it('that can’t be read is refused', async () => {
    expect((await split(store(Buffer.from('none'), 'jpg'))).code).toBe(400)
  })

  // The canvas has a single pixel, so only the top left dot of the column is kept. Its green value
  // is near 255 for white and near 0 for red; the middle as the limit leaves room for what JPEG
  // changes in colours.
  async function firstDot(address: string) {
    const column = await loadImage((await readStored(server.state, address))!.bytes)
    const context = createCanvas(1, 1).getContext('2d')
    context.drawImage(column, 0, 0)
    return context.getImageData(0, 0, 1, 1).data[1] > 128 ? 'white' : 'red'
  }
})
