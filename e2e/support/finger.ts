import type { Locator, Page } from 'playwright-core'

/** A real finger: the browser scrolls, sends long presses and clicks as on a phone. */
export async function fingerOn(page: Page) {
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', x = 0, y = 0) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchStart' || type === 'touchMove' ? [{ x, y }] : [],
    })
  let at = { x: 0, y: 0 }

  return {
    async press(target: Locator) {
      await (await target.elementHandle())!.waitForElementState('stable')
      const box = (await target.boundingBox())!
      at = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
      await touch('touchStart', at.x, at.y)
    },
    /** In the small steps of a hand. */
    async moveBy(x: number, y: number) {
      const from = at
      at = { x: from.x + x, y: from.y + y }
      for (let step = 1; step <= 8; step += 1) {
        await touch('touchMove', from.x + (x * step) / 8, from.y + (y * step) / 8)
      }
    },
    lift: () => touch('touchEnd'),
    /** What it has scrolled stays there; a tap on something that still glides would only stop it. */
    async liftAtRest() {
      await page.waitForTimeout(300)
      await touch('touchEnd')
    },
    cancel: () => touch('touchCancel'),
  }
}
