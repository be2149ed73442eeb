/*
 * Checks that the camera page keeps its photos and its limits. `openCamera` adds helpers to the
 * app: `shoot` waits for the count on an essay's card, `ready` for the finish button, and `works`
 * reads the stack saved in local storage. The two counts differ while a photo waits for its
 * upload: the card counts photos taken, `userImgAnswerList` those that have an address.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

const camera = '/pages/zw/upload/custom-camera'

interface Work {
  _id: string
  userImgAnswerList: Array<{ imgUrl: string }>
}

async function openCamera(query = '') {
  const app = await openApp({ path: camera + query, teacher: sampleTeacher })
  const { page, tap } = app
  /** Takes a photo, and waits until the essay's card counts so many pictures. */
  async function shoot(essay: number, pictures: number) {
    await tap('拍照')
    await page.getByRole('button', { name: `第${essay}篇 ${pictures}`, exact: true }).waitFor()
  }
  // A missing key is read as the text `null`, which parses to null; `works` then gives undefined
  // instead of throwing.
  const readStack = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem('app:imgList') ?? 'null'))
  const ready = () => page.locator('.finish.ready').waitFor()
  return {
    ...app,
    shoot,
    ready,
    works: async (): Promise<Work[] | undefined> => (await readStack())?.camera,
  }
}

it('opens at the chosen essay, with the button for the next one in sight', async () => {
  // Position counts from 0, so 5 is the last of these six, shown as 第6篇.
  const works = Array.from({ length: 6 }, (_, essay) => ({
    _id: `essay${essay}`,
    name: '',
    userImgAnswerList: [],
  }))
  const { page } = await openApp({
    path: `${camera}?position=5`,
    teacher: sampleTeacher,
    storage: { imgList: { kind: 'essay', works } },
  })
  for (const name of ['第6篇', '下一篇']) {
    const button = await page.getByRole('button', { name, exact: true }).elementHandle()
    // Being in the DOM isn't enough: both edges must lie within the row's. In a row from 0 to 390,
    // a button from 350 to 410 would fail.
    await page.waitForFunction((element) => {
      const { left, right } = element!.getBoundingClientRect()
      const row = element!.closest('.row')!.getBoundingClientRect()
      return left >= row.left && right <= row.right
    }, button)
  }
})

it('photographs essays without a network, and loses none to a restart', async () => {
  const app = await openCamera()
  const { page, tap, see, shoot, works, allowErrors } = app
  allowErrors(/ERR_INTERNET_DISCONNECTED/)
  // The daily quota is loaded before the network goes offline.
  await shoot(1, 1)
  await app.ready()
  await page.context().setOffline(true)
  await shoot(1, 2)
  for (const essay of [2, 3]) {
    await tap('下一篇')
    await shoot(essay, 1)
    await shoot(essay, 2)
  }
  // Each failure has its toast, which would replace the next one.
  await page.getByText('点击重试').nth(1).waitFor()
  await tap('完成')
  await see('请等待所有图片上传完成')
  // Five of the six photos were taken offline, so the first essay has one address and the others
  // have none.
  expect((await works())!.map((work) => work.userImgAnswerList.length)).toEqual([1, 0, 0])

  await page.context().setOffline(false)
  await page.reload()
  await app.ready()
  const stored = (await works())!
  // After the reload the other five are uploaded too, so they outlived the page's memory. The six
  // addresses must also differ, or one photo would stand in for another.
  expect(stored.map((work) => work.userImgAnswerList.length)).toEqual([2, 2, 2])
  const addresses = stored.flatMap((work) => work.userImgAnswerList.map(({ imgUrl }) => imgUrl))
  expect(new Set(addresses).size).toBe(6)

  // The reload lost the opener, so the essays stay in storage for the upload page.
  await tap('完成')
  await app.seeTab('首页')
  expect(await works()).toEqual(stored)
})

it('keeps the first photo when there is no network to load the workers from', async () => {
  const { server, page, tap, see, allowErrors } = await openApp({ teacher: sampleTeacher })
  allowErrors(/worker-|ERR_INTERNET_DISCONNECTED/)
  // Set before the camera page loads, which is why `openApp` gets no path here and the page is
  // opened afterwards.
  server.faults.add({ path: '/assets/worker-', kind: 'notJson' })
  await page.goto(server.url + camera)
  await page.locator('.shutter[aria-disabled=false]').waitFor()
  await page.context().setOffline(true)
  await tap('拍照')
  await see('上传失败')

  await page.context().setOffline(false)
  await page.reload()
  await page.locator('.finish.ready').waitFor()
  await see('第1篇 1')
})

it('cuts a page with two columns while the next one is taken, and keeps the limit', async () => {
  const { page, tap, see, shoot, ready } = await openCamera('?type=1')
  await page.getByRole('radio', { name: '双栏' }).click()
  // In two-column mode one shot gives two pictures, so two shots reach the limit of four.
  await tap('拍照')
  await tap('拍照')
  await page.getByRole('button', { name: '第1篇 4', exact: true }).waitFor()
  await tap('拍照')
  await see('当前已有4张图片，最多只能上传4张')
  await tap('相册')
  await see('每篇最多只能上传4张图片')

  await tap('删除第2张')
  await tap('确定')
  await page.getByRole('radio', { name: '单栏' }).click()
  // Four less the deleted one is three; a single-column shot adds one and makes four again.
  await shoot(1, 4)
  await ready()
})

it('says when too many pictures are picked, and asks before it discards photos', async () => {
  const app = await openCamera()
  const { page, tap, see, shoot, works } = app
  await shoot(1, 1)
  const chooser = page.waitForEvent('filechooser')
  await tap('相册')
  const buffer = createCanvas(90, 120).toBuffer('image/png')
  const photo = { name: '1.png', mimeType: 'image/png', buffer }
  // One photo plus six files is seven; five files fit under the limit of six, and one is left out.
  await (await chooser).setFiles(Array(6).fill(photo))
  await see('每篇最多只能上传6张图片')
  await see('第1篇 6')

  await page.goBack()
  await see('确定要退出拍照页面吗？')
  await tap('取消')
  await tap('关闭')
  await tap('确定')
  await app.seeTab('首页')
  expect(await works()).toBeUndefined()
})
