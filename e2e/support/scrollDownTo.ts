import type { Locator } from 'playwright-core'
import { expect } from 'vitest'

/** Scrolls down a list that renders only what is near the screen, until the row is there. */
export async function scrollDownTo(row: Locator) {
  const page = row.page()
  const isThere = async () => {
    if ((await row.count()) > 0) return true
    await page.mouse.wheel(0, 300)
    // Another step before the list has rendered could pass the row.
    await page.evaluate(() => new Promise((done) => requestIdleCallback(done, { timeout: 200 })))
    return false
  }
  await expect.poll(isThere, { interval: 20 }).toBe(true)
}
