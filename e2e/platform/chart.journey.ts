/*
 * Touches a chart with one and two fingers and reads the outcome from the tooltip's text and from
 * the canvas pixels. A fresh page and finger are made before each test. Since the drawing has no
 * elements to query, `pixelsOf` counts a dataset's exact colour to tell whether it is drawn.
 * Redraws take time, so most of these readings are polled.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import { fingerOn } from '@e2e/support/finger'
import { serveSmallApp } from '@e2e/support/smallApp'
import type { Chart } from './chart/main'

/** The chart on the small app in chart/: two datasets and four exams, about 107 pixels apart. */
const app = serveSmallApp('e2e/platform/chart')
let page: Page
let finger: Awaited<ReturnType<typeof fingerOn>>

beforeEach(async () => {
  page = await app.newPage({
    viewport: { width: 390, height: 500 },
    deviceScaleFactor: 3,
    hasTouch: true,
    isMobile: true,
  })
  await page.goto(app.url())
  finger = await fingerOn(page)
})

const canvas = () => page.locator('canvas')
const tooltip = () => page.locator('.tooltip p').allInnerTexts()
const resetButton = () => page.getByRole('button', { name: '重置缩放' })
/**
 * Assigns to the reactive object in the page, so the chart redraws with the new properties. `void`
 * keeps the object from being sent back as the result.
 */
const change = (props: Partial<Chart>) =>
  page.evaluate((props) => void Object.assign(window.chart, props), props)

/** How many pixels of the screen the colour has on the canvas. */
const pixelsOf = (...color: [red: number, green: number, blue: number]) =>
  canvas().evaluate((element: HTMLCanvasElement, color) => {
    const context = element.getContext('2d')!
    const { data } = context.getImageData(0, 0, element.width, element.height)
    let count = 0
    // Each pixel takes four bytes, red, green, blue and alpha. Only the three given channels are
    // compared, and exactly, so blended pixels at the edge of a line do not count.
    for (let at = 0; at < data.length; at += 4) {
      if (color.every((channel, index) => data[at + index] === channel)) count += 1
    }
    return count
  }, color)
/**
 * The colour #2BD9A7, which the first dataset has in the small app.
 */
const greenPixels = () => pixelsOf(0x2b, 0xd9, 0xa7)

it('shows the values under a finger that slides over the exams', async () => {
  await finger.press(canvas())
  await finger.moveBy(-30, 0)
  await expect.poll(tooltip).toEqual(['期中考试', '王小明: 85.5', '班级平均: 79.3'])
  await finger.moveBy(100, 0)
  // The third exam has null for the first dataset, which is shown as a dash and not as 0.
  await expect.poll(tooltip).toEqual(['第三单元', '王小明: -', '班级平均: 81'])
  await finger.liftAtRest()

  // The button hides its dataset: the open tooltip loses that row and the canvas its colour.
  await page.getByRole('button', { name: '王小明' }).tap()
  await expect.poll(tooltip).toEqual(['第三单元', '班级平均: 81'])
  await expect.poll(greenPixels).toBe(0)

  // An upward slide that starts on the chart must still scroll the page.
  await finger.press(canvas())
  await finger.moveBy(0, -100)
  await finger.liftAtRest()
  const scrolled = () => page.locator('main').evaluate((main) => main.scrollTop)
  await expect.poll(scrolled).toBeGreaterThan(0)
})

it('zooms with two fingers, moves with one, and goes back', async () => {
  await finger.spread(canvas(), 40, 80)
  await resetButton().waitFor()
  // The scale stays 1 when the gesture zooms the chart alone and not the whole page.
  expect(await page.evaluate(() => visualViewport!.scale)).toBe(1)

  await canvas().tap()
  const before = await tooltip()
  // One line for the exam and one for each of the two datasets.
  expect(before).toHaveLength(3)
  await finger.press(canvas())
  await finger.moveBy(-150, 0)
  // In the zoomed chart a single finger moves the picture, so the tooltip has to go. A tap at the
  // same place afterwards meets another part of the data.
  await expect.poll(tooltip).toEqual([])
  await finger.liftAtRest()
  await canvas().tap()
  await expect.poll(tooltip).toHaveLength(3)
  expect(await tooltip()).not.toEqual(before)

  await resetButton().tap()
  await resetButton().waitFor({ state: 'detached' })
})

it('draws new data and bars, as sharp as the screen', async () => {
  await expect.poll(greenPixels).toBeGreaterThan(0)
  // This is the width of the bitmap, not of the layout: 390 × 3 = 1170 for a screen with three
  // pixels to the point.
  const width = await canvas().evaluate((element: HTMLCanvasElement) => element.width)
  expect(width).toBe(390 * 3)
  const line = await greenPixels()
  await change({ chartType: 'bar' })
  await expect.poll(greenPixels).toBeGreaterThan(2 * line)

  await change({
    chartData: {
      labels: ['一', '二'],
      datasets: [{ label: '分', data: [1, 2], color: '#ff0000' }],
    },
  })
  await expect.poll(() => pixelsOf(255, 0, 0)).toBeGreaterThan(0)
  // Checked after the red has appeared, so the old dataset is known to be gone from the new
  // drawing and not just awaited.
  expect(await greenPixels()).toBe(0)
})
