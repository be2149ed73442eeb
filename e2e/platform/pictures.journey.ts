/*
 * Takes, chooses, turns, clips and previews pictures in a browser page of a phone's size, and
 * compares them by name, size and the order of their colours. The pictures stay in the browser:
 * run() calls the app there through window.phone and brings back only paths, sizes and
 * descriptions. Where the app waits for the teacher, a test starts run() without awaiting it,
 * plays her taps and awaits the result afterwards.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import { fingerOn } from '@e2e/support/finger'
import type { Phone } from './pictures/main'
import { serveSmallApp } from '@e2e/support/smallApp'

/** Camera, album, cropper and viewer, on the small app in pictures/. */
const app = serveSmallApp('e2e/platform/pictures')
let page: Page

beforeEach(async () => {
  page = await app.newPage({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  await page.goto(app.url())
  await page.getByText('home').first().waitFor()
})

/**
 * Function and value travel as text, so the function can't use variables of this file and the
 * value has to survive JSON. Without a value, the text reads `undefined`, which is valid as an
 * argument.
 */
const run = <T, A>(job: (phone: Phone, value: A) => T, value?: A) =>
  page.evaluate(`(${job})(window.phone, ${JSON.stringify(value)})`) as Promise<Awaited<T>>
const button = (name: string) => page.getByRole('button', { name, exact: true })

it('photographs what the preview shows, and streams only while its page is on top', async () => {
  await run((phone) => phone.openPage('/pages/camera'))
  const isStreaming = () =>
    page.locator('video').evaluate((video: HTMLVideoElement) => {
      // Without a stream, srcObject is null, which counts as not streaming.
      return Boolean((video.srcObject as MediaStream | null)?.active)
    })
  // The camera page adds a report at each start, so the number of reports tells how often it has
  // started.
  const started = (times: number) => page.waitForFunction(`phone.reports.length === ${times}`)
  await started(1)

  const photo = await run(async ({ camera, pictureInfo }) => {
    const { path } = await new Promise<{ path: string }>((resolve) => {
      void camera.value!.takePhoto(resolve)
    })
    return pictureInfo(path)
  })
  // The preview is 390 × 600; the photo has its shape and the camera's full height.
  const height = await page
    .locator('video')
    .evaluate((video: HTMLVideoElement) => video.videoHeight)
  // The width follows from the preview's shape: a camera height of 720, for example, gives 720 ×
  // 390 / 600 = 468.
  expect(photo).toMatchObject({ width: Math.round((height * 390) / 600), height })

  await run((phone) => phone.openPage('/pages/home'))
  expect(await isStreaming()).toBe(false)
  await run((phone) => phone.goBack())
  // Coming back starts the camera a second time; the stream can be checked only after that.
  await started(2)
  expect(await isStreaming()).toBe(true)
  expect(await run(({ reports }) => reports)).toEqual([true, true])
})

it('turns a photo upright, however the camera was held', async () => {
  const upright = () =>
    run(async ({ samplePhoto, compressPicture, describePicture }) => {
      const results: string[] = []
      // Runs through the eight orientations that EXIF knows. From 5 on, width and height are
      // swapped, hence 32×64 in the second half of the list.
      for (let orientation = 1; orientation <= 8; orientation += 1) {
        results.push(await describePicture(await compressPicture(await samplePhoto(orientation))))
      }
      return results
    })
  // Colours are read row by row. Orientation 6 needs a quarter turn clockwise, so red green above
  // blue yellow becomes blue red above yellow green.
  const expected = [
    '64×32 red green blue yellow',
    '64×32 green red yellow blue',
    '64×32 yellow blue green red',
    '64×32 blue yellow red green',
    '32×64 red blue green yellow',
    '32×64 blue red yellow green',
    '32×64 yellow green blue red',
    '32×64 green yellow red blue',
  ]
  expect(await upright()).toEqual(expected)
  // As in browsers whose workers can't draw.
  await page.evaluate('delete window.OffscreenCanvas')
  // Without OffscreenCanvas, the pictures have to come out the same.
  expect(await upright()).toEqual(expected)
})

it('turns a thumbnail upright too, which the browser may decode at a smaller size', async () => {
  const thumbnail = await run(async ({ samplePhoto, reducePicture, describePicture }) =>
    describePicture(await reducePicture(await samplePhoto(6), 16)),
  )
  // Half of the upright 32×64, with the colours in the same order as for orientation 6 above.
  expect(thumbnail).toBe('16×32 blue red yellow green')
})

it('clips the upright picture before it turns what is left', async () => {
  const left = await run(async ({ samplePhoto, compressPicture, describePicture }) => {
    // The left half of the upright 32×64 picture, with blue above yellow. The quarter turn then
    // makes it 64×16, with yellow on the left and blue on the right.
    const clip = { left: 0, top: 0, width: 16, height: 64 }
    return describePicture(await compressPicture(await samplePhoto(6), { clip, rotate: 90 }))
  })
  expect(left).toBe('64×16 yellow blue yellow blue')
})

it('takes pictures from the album, in their order and no more than wanted', async () => {
  const choose = async () => {
    const chooser = page.waitForEvent('filechooser')
    const chosen = run((phone) => phone.choosePictures(2))
    // The pending promise is wrapped in an object on purpose: returned bare, it would be awaited
    // here, before any file has been chosen.
    return { chooser: await chooser, chosen }
  }
  const { chooser, chosen } = await choose()
  await chooser.setFiles(
    ['b.png', 'a', 'c.jpg'].map((name) => ({
      name,
      mimeType: 'image/jpeg',
      buffer: Buffer.from('no picture'),
    })),
  )
  const pictures = await chosen
  // Of the three files only the two wanted arrive. The one without an extension gets .jpg, and "no
  // picture" has 10 bytes.
  expect(pictures.map(({ name, size }) => `${name} ${size}`)).toEqual(['b.png 10', 'a.jpg 10'])
  // Choosing doesn't look into the files, so the unreadable content is noticed only here.
  const compressed = run((phone, path) => phone.compressPicture(path), pictures[0].path)
  await expect(compressed).rejects.toThrow('could not be decoded')

  const closed = await choose()
  // Closing the chooser without a choice has to settle the promise too, with an empty list.
  await closed.chooser.element().dispatchEvent('cancel')
  expect(await closed.chosen).toEqual([])
})

it('takes one photo, which the teacher may take again, and crops it with a finger', async () => {
  const taken = run((phone) => phone.takePicture())
  await button('拍照').click()
  await button('重拍').waitFor()
  // Back from the finished photo leads to the camera, where the button for taking one is there
  // again.
  await page.goBack()
  await button('拍照').click()
  await button('使用照片').click()
  const photo = (await taken)!
  const { width, height } = await run((phone, path) => phone.pictureInfo(path), photo.path)

  const cropped = run(async ({ cropImage, pictureInfo }, path) => {
    return pictureInfo((await cropImage(path))!)
  }, photo.path)
  const finger = await fingerOn(page)
  const frame = page.locator('cropper-selection')
  await frame.waitFor()
  const before = (await frame.boundingBox())!
  await finger.press(page.locator('cropper-handle[action=e-resize]'))
  // Drags the right edge to the middle, which roughly halves the frame's width.
  await finger.moveBy(-before.width / 2, 0)
  await finger.lift()
  const after = (await frame.boundingBox())!
  expect(after.width).toBeLessThan(before.width)
  // Far beyond the edge: the frame ends there.
  await finger.press(page.locator('cropper-handle[action=n-resize]'))
  await finger.moveBy(0, -500)
  await finger.lift()
  await button('旋转').click()
  await button('确定').click()
  const result = await cropped
  // The quarter turn swaps the sides: the photo's full height becomes the width, as the upward
  // drag could not enlarge the frame.
  expect(result.width).toBe(height)
  // The shortened width is now the height. It has to be the same share of the photo's width as the
  // frame kept of its own.
  expect(result.height / width).toBeCloseTo(after.width / before.width, 2)

  // Cancelling gives no path; the word makes that outcome visible in the result.
  const dropped = run(async (phone, path) => (await phone.cropImage(path)) ?? 'nothing', photo.path)
  await button('取消').click()
  expect(await dropped).toBe('nothing')
})

it('says why there is no camera, and lets the camera app take the photo', async () => {
  await page.evaluate(() => {
    // Refuses the camera as a browser does when permission is denied.
    navigator.mediaDevices.getUserMedia = () =>
      Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  const taken = run((phone) => phone.takePicture())
  await page.getByText('没有相机权限').waitFor()
  const chooser = page.waitForEvent('filechooser')
  // Either label is accepted, as the page may offer the album or the system's camera.
  await button('选择照片').or(button('打开系统相机')).click()
  const photo = { name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('photo') }
  await (await chooser).setFiles(photo)
  // The five bytes of "photo" arrive unchanged.
  expect(await taken).toMatchObject({ name: 'a.jpg', size: 5 })
})

it('shows pictures, and saves the one that is pressed for long', async () => {
  await run(async ({ samplePhoto, previewPictures }) => {
    // The index counts from zero, so 1 opens the second picture, shown as 2 / 2.
    previewPictures([await samplePhoto(), await samplePhoto(6)], 1)
  })
  await page.getByText('2 / 2').waitFor()
  const finger = await fingerOn(page)
  await finger.press(page.locator('.van-image-preview__image').last())
  await finger.liftAfterLongPress()
  const saved = page.waitForEvent('download')
  await page.getByText('保存图片').click()
  expect((await saved).suggestedFilename()).toBe('photo.jpeg')
  await page.goBack()
  // Waits until the viewer has left the document, not merely until it is hidden.
  await page.getByText('2 / 2').waitFor({ state: 'detached' })
})
