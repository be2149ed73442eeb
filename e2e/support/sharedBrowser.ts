import { chromium, type Browser, type Page } from 'playwright-core'
import { inject } from 'vitest'
import { screenshots } from './browser'
import { slowDown } from './phone'
import { slowdown, waitTimeout } from './timeouts'

let connection: Promise<Browser> | undefined

/**
 * A page with the timeouts of the journeys, in the browser that they share unless there is another.
 * The caller closes it.
 */
export async function newJourneyPage(
  create: (browser: Browser) => Promise<Page>,
  browser?: Browser,
) {
  if (!browser) connection ??= chromium.connect(inject('browser'))
  const page = await create(browser ?? (await connection!))
  page.context().setDefaultTimeout(waitTimeout)
  if (slowdown > 1) await slowDown(page, slowdown)
  return page
}

/** Gives the path of the picture. */
export async function saveScreenshot(page: Page, title: string) {
  const path = `${screenshots}/${title.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`
  await page.screenshot({ path })
  return path
}
