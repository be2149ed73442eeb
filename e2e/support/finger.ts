import type { Locator, Page } from 'playwright-core'

/** Real touch input: the browser scrolls, sends long presses and clicks as on a phone. */
export async function fingerOn(page: Page) {
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', x = 0, y = 0) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchStart' || type === 'touchMove' ? [{ x, y }] : [],
    })
  let at = { x: 0, y: 0 }
  async function liftAfter(milliseconds: number) {
    await page.waitForTimeout(milliseconds)
    await touch('touchEnd')
  }

  return {
    async press(target: Locator) {
      await (await target.elementHandle())!.waitForElementState('stable')
      const box = (await target.boundingBox())!
      at = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
      await touch('touchStart', at.x, at.y)
    },
    /** In small steps, as a finger moves. */
    async moveBy(x: number, y: number) {
      const from = at
      at = { x: from.x + x, y: from.y + y }
      for (let step = 1; step <= 8; step += 1) {
        await touch('touchMove', from.x + (x * step) / 8, from.y + (y * step) / 8)
      }
    },
    lift: () => touch('touchEnd'),
    /** Rests first, so that no fling follows: the next tap would only stop that. */
    liftAtRest: () => liftAfter(300),
    /** For views that measure the press only when it ends, and show nothing until then. */
    liftAfterLongPress: () => liftAfter(700),
    cancel: () => touch('touchCancel'),
    /** Two fingers move away from the middle of the target, or towards it. */
    async spread(target: Locator, from: number, to: number) {
      const box = (await target.boundingBox())!
      const [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
      const fingers = (distance: number) => [
        { x: x - distance, y, id: 1 },
        { x: x + distance, y, id: 2 },
      ]
      const send = (type: 'touchStart' | 'touchMove', distance: number) =>
        session.send('Input.dispatchTouchEvent', { type, touchPoints: fingers(distance) })
      await send('touchStart', from)
      await send('touchMove', to)
      await touch('touchEnd')
    },
  }
}
