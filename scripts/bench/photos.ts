/*
 * Measures how long picked photos take until they are stored, the longest pause of the page
 * meanwhile, and the peak memory. One section spreads thirty photos over five essays, the other
 * gives a hundred to a single uploader. Both draw one large photo into a temporary folder, pick
 * that same file again and again through the album button, wait for a sign in the page that all
 * are stored, and then delete the folder. Neither sets a target.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createCanvas } from '@napi-rs/canvas'
import type { Page } from 'playwright-core'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { watchPauses } from './pauses'
import type { Section } from './section'

const essays = 5
const pagesOfEssay = 6

export const photos: Section = {
  description: 'thirty photos of 12 megapixels are picked from the album, compressed and uploaded',
  // One run is thirty photos already, and takes the slow phone over a minute.
  runs: 1,
  async measure({ page, server, peakMemory }) {
    await page.goto(`${server.url}/pages/zw/upload/index`)
    const add = page.getByRole('button', { name: '添加下一份作文' })
    // Starts at 1 because the page already has an uploader for the first essay: four taps make
    // five.
    for (let essay = 1; essay < essays; essay += 1) await add.click()
    const { photo, remove } = await storePhoto()

    const start = Date.now()
    // Watching starts before the first photo is picked, so that the work on early photos counts
    // while later ones are still being picked.
    const longestPause = await watchPauses(page)
    for (let essay = 0; essay < essays; essay += 1) {
      await pick(page, Array(pagesOfEssay).fill(photo), essay)
    }
    // The function is sent to the browser, so the number it waits for, 5 × 6 = 30, has to go along
    // as an argument.
    await page.waitForFunction(areStored, essays * pagesOfEssay, { polling: 100, timeout: 600_000 })
    const took = Date.now() - start
    // The file is needed until the last photo is stored, and the time is taken first, so that
    // deleting doesn't count.
    await remove()

    return {
      '30 photos stored, s': Math.round(took / 100) / 10,
      'longest pause meanwhile, ms': await longestPause(),
      'peak memory with photos, MB': await peakMemory(),
    }
  },
}

const classPages = 100

export const classPhotos: Section = {
  description: 'the photos of a whole class are picked for the recognition upload',
  runs: 1,
  // The slow phone would take some minutes, and no more memory.
  fullSpeedOnly: true,
  async measure({ page, server, peakMemory }) {
    const { id } = sampleEssayHomework(server).open
    await page.goto(`${server.url}/pages/homework/upload/gridPaper?homeworkId=${id}`)
    const { photo, remove } = await storePhoto()

    const start = Date.now()
    const longestPause = await watchPauses(page)
    await pick(page, Array(classPages).fill(photo))
    // The button's text carries the number of pictures, so it shows up with 100 only when all are
    // counted.
    await page.getByText(`确定提交（${classPages}张图）`).waitFor({ timeout: 600_000 })
    const took = Date.now() - start
    await remove()

    return {
      '100 photos stored, s': Math.round(took / 100) / 10,
      'longest pause meanwhile, ms': await longestPause(),
      'peak memory with photos, MB': await peakMemory(),
    }
  },
}

/** Picks photos from the album for one of the page's uploaders. */
async function pick(page: Page, photos: string[], uploader = 0) {
  await page.getByRole('button', { name: '添加图片', exact: true }).nth(uploader).click()
  // Listening starts before the tap that opens the chooser: afterwards, the event could have
  // passed already. Hence the promise is awaited only after the tap.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册中选取', exact: true }).click()
  await (await chooser).setFiles(photos)
}

/**
 * The caller has to call `remove` when the photo is no longer needed, as the folder stays
 * otherwise.
 */
async function storePhoto() {
  const folder = await mkdtemp(join(tmpdir(), 'photos-'))
  const photo = join(folder, 'IMG_0001.jpg')
  await writeFile(photo, photographPage())
  return { photo, remove: () => rm(folder, { recursive: true }) }
}

/** 12 megapixels of a written page, with the noise that makes a real photo some megabytes large. */
function photographPage() {
  const [width, height] = [3024, 4032]
  const canvas = createCanvas(width, height)
  const context = canvas.getContext('2d')
  // A strip of noise 256 pixels high is made once and laid down repeatedly, which saves drawing 12
  // million random pixels.
  const grain = context.createImageData(width, 256)
  for (let at = 0; at < grain.data.length; at += 4) {
    // One random value from 200 to 240 fills red, green and blue alike, so each pixel is a light
    // grey. The fourth byte makes it opaque.
    grain.data.fill(200 + Math.random() * 40, at, at + 3)
    grain.data[at + 3] = 255
  }
  // 4032 / 256 = 15.75, so the strip is laid 16 times and the last one is cut off at the edge. The
  // text has to follow, as putImageData replaces what is beneath it.
  for (let top = 0; top < height; top += 256) context.putImageData(grain, 0, top)
  context.fillStyle = '#333'
  context.font = '90px sans-serif'
  for (let line = 1; line < 30; line += 1)
    context.fillText('我的妈妈有一双手'.repeat(4), 90, line * 130)
  return canvas.toBuffer('image/jpeg', 90)
}

// The functions below run in the browser.

/** Whether the page could send so many pictures. */
function areStored(count: number) {
  // Before the page has stored anything, the empty list makes the count 0 and the waiting goes on.
  const stack = localStorage.getItem('app:imgList') ?? '{"works":[]}'
  const { works } = JSON.parse(stack) as { works: Array<{ userImgAnswerList: unknown[] }> }
  return works.flatMap((work) => work.userImgAnswerList).length === count
}
