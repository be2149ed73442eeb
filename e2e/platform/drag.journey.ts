/*
 * Drags pictures by touch and mouse in a grid of three columns and in a strip, then reads the new
 * order from the page's lists. Each test starts with a fresh page and finger. `pickUp` waits for
 * the long press to take hold before a test moves on, whereas `swipe` checks that none takes hold.
 * Many tests also look at the scroll position and the recorded taps, because a drag must not turn
 * into either.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import type { Lists } from './drag/main'
import { fingerOn } from '@e2e/support/finger'
import { serveSmallApp } from '@e2e/support/smallApp'

/** Sorting by dragging, on the small app in drag/: three pictures of 130 × 90 pixels in a row. */
const app = serveSmallApp('e2e/platform/drag')
let page: Page
let finger: Awaited<ReturnType<typeof fingerOn>>

beforeEach(async () => {
  page = await app.newPage({
    viewport: { width: 390, height: 500 },
    hasTouch: true,
    isMobile: true,
  })
  await page.goto(app.url())
  finger = await fingerOn(page)
})

/**
 * Sends the function as text to run in the page, so it can use only its argument and not the
 * test's variables.
 */
const run = <T>(job: (lists: Lists) => T) =>
  page.evaluate(`(${job})(window.lists)`) as Promise<Awaited<T>>
const order = () => run(({ grid }) => grid.value.map(({ id }) => id).join(''))
const scrolled = () => page.locator('main').evaluate((main) => main.scrollTop)
const tile = (name: string) => page.getByRole('button', { name, exact: true })

/**
 * The small app sets `aria-pressed` on a tile while it is being dragged.
 */
const draggedCell = () => page.getByRole('button', { pressed: true })

async function pickUp(name: string) {
  await finger.press(tile(name))
  await draggedCell().waitFor()
}

/** Waits until the picture is back in its place. */
async function cancelDrag() {
  await finger.cancel()
  await draggedCell().waitFor({ state: 'detached' })
  // The tile may still be gliding back, and a press that follows at once would miss it.
  await page.waitForFunction(() => !document.getAnimations().length)
}

/** With the page's clock stopped: a busy machine would turn the swipe into a long press. */
async function swipe(name: string, x: number, y: number) {
  await finger.press(tile(name))
  await finger.moveBy(x, y)
  // Timers that are due within a second fire now. If the movement had not called off the long
  // press, a dragged tile would show up here. The test must have installed and paused the clock
  // first.
  await page.clock.runFor(1000)
  expect(await draggedCell().count()).toBe(0)
  await finger.liftAtRest()
}

it('moves a picture to another position after a long press', async () => {
  await pickUp('A')
  // One column right and one row down: from index 0 to 1 × 3 + 1 = 4, which puts A after B, C, D
  // and E.
  await finger.moveBy(130, 90)
  // The pictures that were passed have shifted already; the add button has not moved.
  const cell = async (name: string) => {
    const box = (await tile(name).boundingBox())!
    // Turns pixels into column and row. The add button follows the eight pictures at index 8,
    // which is column 2 of row 2.
    return [Math.round(box.x / 130), Math.round(box.y / 90)]
  }
  await expect
    .poll(() => Promise.all(['B', 'D', 'E', 'F', '+'].map(cell)))
    .toEqual([
      [0, 0],
      [2, 0],
      [0, 1],
      [2, 1],
      [2, 2],
    ])
  await finger.lift()
  expect(await order()).toBe('BCDEAFGH')
  // The drag has neither scrolled the page nor ended as a tap on the picture.
  expect([await scrolled(), await run(({ taps }) => taps.value)]).toEqual([0, []])
})

it('drops into the current list, which has changed during the drag', async () => {
  await pickUp('A')
  // Far less than a column, so the drag is under way but A still holds its first place.
  await finger.moveBy(20, 0)
  await run(({ grid }) => {
    grid.value = grid.value.filter(({ id }) => id !== 'B').concat({ id: 'I', status: 'uploading' })
    // A new status gives the tile a new key, so the element under the finger is replaced in the
    // middle of the drag.
    for (const entry of grid.value) entry.status = 'success'
  })
  // With the 20 from before this makes 260 pixels, two columns. In the changed list A therefore
  // lands after C and D.
  await finger.moveBy(240, 0)
  await finger.lift()
  expect(await order()).toBe('CDAEFGHI')
  // An order built from the entries as they were at the start would bring back the old status.
  expect(await run(({ grid }) => grid.value.every(({ status }) => status === 'success'))).toBe(true)
  expect(await scrolled()).toBe(0)
})

it('ends a drag when its picture is deleted or the touch is cancelled', async () => {
  await pickUp('A')
  // Deletes the picture that is being dragged; the rest of the movement must then change nothing.
  await run(({ grid }) => void grid.value.shift())
  await finger.moveBy(130, 0)
  await finger.lift()
  expect(await order()).toBe('BCDEFGH')

  await pickUp('B')
  await finger.moveBy(130, 0)
  await cancelDrag()
  expect(await order()).toBe('BCDEFGH')
  // The same drag once more, now with a proper lift, shows that the cancelled one left nothing
  // behind.
  await pickUp('B')
  await finger.moveBy(130, 0)
  await finger.lift()
  expect(await order()).toBe('CBDEFGH')
})

it('leaves swipes to the page and to the strip, and taps to the pictures', async () => {
  await page.clock.install({ time: 0 })
  // The clock is set to 0 and then stopped an hour later, since it can only be paused at a time
  // ahead.
  await page.clock.pauseAt(3_600_000)
  await swipe('H', 0, -150)
  await expect.poll(scrolled).toBeGreaterThan(0)

  const left = async () => (await tile('b').boundingBox())!.x
  const before = await left()
  await swipe('b', -110, 0)
  await expect.poll(left).toBeLessThan(before)

  await tile('e').tap()
  // Only this tap is listed, so the two swipes before it did not count as taps.
  await expect.poll(() => run(({ taps }) => taps.value)).toEqual(['e'])
  expect(await order()).toBe('ABCDEFGH')
})

it('sorts the strip, and reports only a new order', async () => {
  await pickUp('a')
  // 2.6 steps of 78 pixels bring a to the third place further on, after b, c and d. The 60 pixels
  // downwards make no difference.
  await finger.moveBy(2.6 * 78, 60)
  await finger.lift()
  const strip = () => run(({ strip }) => strip.value.map(({ id }) => id).join(''))
  expect(await strip()).toBe('bcdaefghijkl')
})

it('scrolls a long page when dragged to its edge, and drags with a mouse at once', async () => {
  await pickUp('A')
  await finger.moveBy(0, 430)
  await expect.poll(scrolled).toBeGreaterThan(0)
  await cancelDrag()
  // The mouse position below is given in window coordinates, so the grid has to be back at the
  // top.
  await page.locator('main').evaluate((main) => (main.scrollTop = 0))

  await tile('B').hover()
  await page.mouse.down()
  // The point lies in the first cell, which spans 130 × 90 pixels. No wait comes after the press,
  // as a mouse needs no long press.
  await page.mouse.move(60, 45, { steps: 5 })
  await page.mouse.up()
  expect([await order(), await run(({ taps }) => taps.value)]).toEqual(['BACDEFGH', []])
})

it('drags at once and only sideways where the page says so, and tells its sizes', async () => {
  await run(({ options }) => void (options.value = { longpress: false, direction: 'horizontal' }))
  await finger.press(tile('A'))
  // The same movement as in the first test, but the 90 pixels downwards are ignored: A goes one
  // place to the right and not four places on.
  await finger.moveBy(130, 90)
  await finger.lift()
  expect([await order(), await scrolled()]).toEqual(['BACDEFGH', 0])

  await run(({ options }) => void (options.value = { column: 2 }))
  // Eight pictures and the add button fill five rows of two, so the area is 5 × 90 = 450 high, and
  // a cell is 390 / 2 = 195 wide.
  await expect
    .poll(() => run(({ sizes }) => sizes.value))
    .toEqual([{ width: '390px', height: '450px' }, { width: '195px', height: '90px' }, 90])
})
