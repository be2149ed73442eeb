/*
 * Takes photos with the in-app camera, adds one from the album, reorders them and hands them to
 * the book in the iframe. An upload and the final hand-over both fail once, and the photos must
 * survive this without being lost, doubled or shuffled.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

it('hands a burst of photos to the book of wrong questions once, in the order chosen', async () => {
  const { server, page, tap, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/wrong/h5/index',
  })
  const book = page.frameLocator('iframe')
  const openCamera = () => book.getByRole('button', { name: '错题连拍' }).click()
  await openCamera()
  await see('拍完在右下角提交')

  for (const count of [1, 2]) {
    await tap('拍照')
    await see(`共 ${count} 页`)
  }
  // Hits the third photo alone, which blocks finishing until its upload is retried.
  server.faults.add({ path: '/presignUrl', kind: 'refuse', times: 1 })
  await tap('拍照')
  await see('有图片上传失败，可点重试')
  await tap('完成')
  await see('还有图片没传完')
  await page.locator('.thumbnail', { hasText: '点击重试' }).getByRole('button').first().click()

  const chooser = page.waitForEvent('filechooser')
  await tap('相册')
  // The width of 90 marks this picture, so it can be recognized in the book later.
  const buffer = createCanvas(90, 120).toBuffer('image/png')
  await (await chooser).setFiles([{ name: '1.png', mimeType: 'image/png', buffer }])
  await see('共 4 页')
  const finger = await fingerOn(page)
  await finger.press(page.getByRole('button', { name: '第4张', exact: true }))
  await page.locator('.lifted').waitFor()
  // Three places of 86 pixels to the left: the fourth picture becomes the first.
  await finger.moveBy(-3 * 86, 0)
  await finger.liftAtRest()

  // Without a network, they wait for another try.
  allowErrors(/Failed to load resource/)
  // Uploads must be finished before the network goes, so that just the hand-over fails.
  await page.locator('.finish-button.ready').waitFor()
  await page.context().setOffline(true)
  await tap('完成')
  await see('打开失败，请检查网络')
  await page.context().setOffline(false)
  await tap('重试')
  const widths = () =>
    book
      .locator('img')
      .evaluateAll((images) => images.map((image) => (image as HTMLImageElement).naturalWidth))
  // naturalWidth is 0 until an image has loaded, so this waits for four loaded ones.
  await expect.poll(async () => (await widths()).filter(Boolean).length).toBe(4)
  expect((await widths()).map((width) => width === 90)).toEqual([true, false, false, false])

  await openCamera()
  await see('拍完在右下角提交')
  await tap('关闭')
  await expect.poll(currentPath).toBe('/pages/wrong/h5/index')
  // Closing the camera without new photos must not hand the old ones over again.
  expect(await book.locator('img').count()).toBe(4)
  expect(await page.evaluate(() => localStorage.getItem('app:wrong:pendingImages'))).toBeNull()
})
