/*
 * Measures the share of frames dropped while a sheet full of marks is enlarged, moved and made
 * small again by touch. The sheet is filled on the local server before the page opens, and the
 * gestures start once the last mark is there and the files have arrived. They run one after
 * another on the same page, so each begins at the size and place that the one before left behind.
 * The worst of the three shares counts for the target.
 */
import { setTimeout as delay } from 'node:timers/promises'
import { sampleFirstGeneration } from '@service/areas/words/samples'
import type { LocalServer } from '@service/server'
import { droppedFrames } from './frames'
import { waitForFiles, type Phone } from './phone'
import type { Section } from './section'

const count = 200
const middle = { x: 195, y: 300 }

export const marks: Section = {
  description: `a sheet with ${count} marks is enlarged, moved and made small again`,
  runs: 3,
  async measure(phone) {
    const { page, cdp, server } = phone
    await page.goto(`${server.url}/pages/zc/result/index?answerId=${markManyWords(server)}`)
    await page
      .locator('.mark')
      .nth(count - 1)
      .waitFor()
    await page.getByRole('button', { name: '收起' }).click()
    await waitForFiles(page)

    // Returns a function, so that the gesture starts when droppedFrames calls it and not before.
    // As 2.5 × 0.4 = 1, the last pinch undoes the first.
    const pinch = (scaleFactor: number) => () =>
      cdp.send('Input.synthesizePinchGesture', {
        ...middle,
        scaleFactor,
        relativeSpeed: 400,
        gestureSourceType: 'touch',
      })
    return {
      'enlarged, frames dropped, %': await droppedFrames(cdp, 'all', pinch(2.5)),
      'moved, frames dropped, %': await droppedFrames(cdp, 'all', () => circle(phone)),
      'made small, frames dropped, %': await droppedFrames(cdp, 'all', pinch(0.4)),
    }
  },
  targets: [
    {
      label: 'frames dropped, %',
      value: (share) => Math.max(...Object.values(share)),
      atMost: 0,
    },
  ],
}

/** A finger moves once around, sixty times a second. The browser's own gesture would only scroll. */
async function circle({ cdp }: Phone) {
  const steps = 90
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', step: number) => {
    const angle = (2 * Math.PI * step) / steps
    const finger = { x: middle.x + 90 * Math.cos(angle), y: middle.y + 90 * Math.sin(angle) }
    const touchPoints = type === 'touchEnd' ? [] : [finger]
    return cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
  await touch('touchStart', 0)
  const moves = []
  // The moves are not awaited one by one: slow replies would stretch the circle beyond its 90 / 60
  // = 1.5 seconds. The finger is lifted only after all of them are answered.
  for (let step = 1; step <= steps; step += 1) {
    moves.push(touch('touchMove', step))
    await delay(1000 / 60)
  }
  await Promise.all(moves)
  await touch('touchEnd', 0)
}

/** Gives the id of a sample sheet that now has many words. */
function markManyWords(server: LocalServer): string {
  const [sheet] = sampleFirstGeneration(server).sheets
  // Indexes 0, 5, 10 and so on get verdict 2, the others 1: 40 and 160 of the 200 words.
  sheet.words = Array.from({ length: count }, (_, index) => ({
    word: `第${index + 1}个`,
    verdict: index % 5 ? 1 : 2,
  }))
  return sheet.id
}
