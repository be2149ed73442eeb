/*
 * Tests how photos, typed text and PDF pages become the pictures of an essay, and how they get
 * through failures, restarts and sending. Each photo has its own shade of grey, so the stored list
 * can be read back as numbers that show which photos arrived and in which order. Failures are made
 * by faults on the storage path or by taking the phone offline.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import type { AnswerImage, UploadWorkItem } from '@/api/essays/essays'
import { sampleTeacher } from '@service/school/samples'
import { allBatches } from '@service/school/works/works'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

/** Photos that can be told apart when they arrive: the third one is 30 % grey. */
const photos = [10, 20, 30, 40, 50, 60, 70, 80, 90].map((shade) => {
  const canvas = createCanvas(900, 1200)
  const context = canvas.getContext('2d')
  context.fillStyle = `hsl(0 0% ${shade}%)`
  context.fillRect(0, 0, 900, 1200)
  return { name: `${shade}.jpg`, mimeType: 'image/jpeg', buffer: canvas.toBuffer('image/jpeg') }
})

async function shadeOf({ imgUrl }: AnswerImage) {
  const stored = await fetch(imgUrl)
  // Only the picture's top left pixel falls on this canvas, which is enough for a photo of one
  // colour.
  const context = createCanvas(1, 1).getContext('2d')
  context.drawImage(await loadImage(await stored.arrayBuffer()), 0, 0)
  // Turns red from 0–255 into tens of percent: 77 / 255 * 10 is 3.02, rounds to 3 and gives 30.
  // The rounding absorbs small changes made by JPEG.
  return Math.round((context.getImageData(0, 0, 1, 1).data[0] / 255) * 10) * 10
}

const upload = '/pages/zw/upload/index'

async function openUpload(query = '') {
  const app = await openApp({ teacher: sampleTeacher, path: upload + query })
  const { page, tap, allowErrors } = app
  // Uploads fail on purpose in these journeys, and the errors logged then would otherwise fail the
  // test.
  allowErrors(/Failed to load resource/, /上传图片失败/, /重试3次后失败/)

  return {
    ...app,
    tile: (position: number) =>
      page.getByRole('button', { name: `第${position}张图片`, exact: true }),
    // Counts at once, so callers poll until the number is right.
    countFailed: () => page.getByText('上传失败').filter({ visible: true }).count(),
    async pick(files: typeof photos) {
      await tap('添加图片')
      const chooser = page.waitForEvent('filechooser')
      await tap('从相册中选取')
      await (await chooser).setFiles(files)
    },
    /** The shades of the first essay's pages, as the page would send them. */
    async stored() {
      const stack = await page.evaluate(() => localStorage.getItem('app:imgList'))
      // Nothing stored yet, or a stack without works, gives an empty list instead of an error, so
      // polling can start early.
      const [work]: UploadWorkItem[] = JSON.parse(stack ?? '{}').works ?? []
      // Promise.all keeps the order of the pages, whichever picture is fetched first.
      return Promise.all((work?.userImgAnswerList ?? []).map(shadeOf))
    },
  }
}

it('uploads photos in the order on the screen, also when uploads fail in between', async () => {
  const { page, server, see, tap, tile, countFailed, pick, stored } = await openUpload()
  // All three tries of the first photo fail, and the others wait.
  server.faults.add({ path: /^\/storage\/$/, kind: 'notJson', times: 3 })
  const resumeUploads = server.faults.hold(/^\/storage\/$/)
  // Nine photos are offered and six are taken, 10 to 60.
  await pick(photos)
  await see('单次最多上传6张图片')
  await see('上传失败')
  await tile(1).click()
  await expect.poll(countFailed).toBe(0)

  const finger = await fingerOn(page)
  // Both places are measured before the press, since a lifted tile may no longer be where it was.
  const [from, to] = [await tile(2).boundingBox(), await tile(4).boundingBox()]
  await finger.press(tile(2))
  // Moving before the tile is lifted would not drag it.
  await page.locator('.tile.lifted').waitFor()
  await finger.moveBy(to!.x - from!.x, to!.y - from!.y)
  await finger.lift()

  // Offline before the held uploads go on, so that they fail. Once the phone is online again they
  // must go through without a tap on retry.
  await page.context().setOffline(true)
  resumeUploads()
  await see('上传失败')
  await page.context().setOffline(false)
  await tap('删除第6张图片')
  // From 10, 20, 30, 40, 50, 60, the drag takes 20 to the fourth place: 10, 30, 40, 20, 50, 60.
  // Deleting the sixth leaves this list.
  await expect.poll(stored).toEqual([10, 30, 40, 20, 50])
})

it('deletes a photo by a tap just outside its corner, and not by one on the photo', async () => {
  const { page, tap, tile, pick, stored } = await openUpload()
  await pick(photos.slice(0, 2))
  await expect.poll(stored).toEqual([10, 20])
  const { x, y, width } = (await tile(1).boundingBox())!
  // 30 pixels inside the corner opens the photo; the later tap, 14 pixels outside it, deletes.
  await page.touchscreen.tap(x + width - 30, y + 30)
  await page.getByRole('dialog', { name: '查看图片' }).waitFor()
  await tap('关闭')
  await page.getByRole('dialog', { name: '查看图片' }).waitFor({ state: 'hidden' })
  await page.touchscreen.tap(x + width + 14, y - 14)
  await expect.poll(stored).toEqual([20])
})

it('resumes unfinished uploads after a restart', async () => {
  const { page, server, see, tap, pick, stored } = await openUpload()
  // Without a number of times the fault stays until it is cleared, so the photos are still
  // unfinished at the reload.
  server.faults.add({ path: /^\/storage\/$/, kind: 'notJson' })
  await pick(photos.slice(0, 3))
  await see('上传失败')
  server.faults.clear()
  await page.reload()
  await tap('继续编辑')
  await expect.poll(stored).toEqual([10, 20, 30])
})

it('makes pictures of typed text and of the pages of a PDF, as many as fit', async () => {
  const { page, tap, type, see } = await openUpload()
  await tap('文字上传')
  await type('请输入或者粘贴作文内容，确定后自动上传生成的作文图片', '我的妈妈有一双勤劳的手。')
  await tap('确定')
  await see('上传成功')

  const paper = await page.context().newPage()
  // Eight headings with a page break after each: more pages than the five places left beside the
  // picture of the typed text.
  await paper.setContent('<h1 style="break-after: page">一</h1>'.repeat(8))
  const pdf = { name: '作文.pdf', mimeType: 'application/pdf', buffer: await paper.pdf() }
  await paper.close()
  const chooser = page.waitForEvent('filechooser')
  await tap('上传PDF')
  await tap('本地文件')
  await (await chooser).setFiles(pdf)
  await see('单次最多上传6张图片')
  expect(await page.getByRole('button', { name: /^第\d张图片$/ }).count()).toBe(6)
})

it('sends English essays as such after a restart, and keeps the page until they have arrived', async () => {
  const { page, server, see, seeTab, tap, currentPath, pick, stored } =
    await openUpload('?zwType=English')
  await pick(photos.slice(0, 1))
  await expect.poll(stored).toEqual([10])
  // This address no longer says English, so the subject can only come from the essays that were
  // kept.
  await page.goto(`${server.url}${upload}`)
  await tap('继续编辑')
  await see('英语作文')

  await tap('提交作文')
  await tap('三年级')
  // Keeps the submission open while the test goes back; the page must stay until the answer comes.
  const answerSubmit = server.faults.hold(/batch\/submit$/)
  await tap('确认提交')
  await see('正在提交中...')
  await page.goBack()
  expect(currentPath()).toBe(upload)
  answerSubmit()
  await see('作文已提交，请等待批改结束通知~')
  await seeTab('首页')
  expect(allBatches(server.state).all().at(-1)!.details).toMatchObject({ subject: 'English' })
})
