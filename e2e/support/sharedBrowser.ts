import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, inject } from 'vitest'
import { screenshots } from './browser'
import { slowDown } from './phone'
import { slowdown, waitTimeout } from './timeouts'

let connection: Promise<Browser> | undefined
afterAll(async () => (await connection)?.close())

/** A page in the browser that all journeys share, with their timeouts. The caller closes it. */
export async function newJourneyPage(create: (browser: Browser) => Promise<Page>) {
  connection ??= chromium.connect(inject('browser'))
  const page = await create(await connection)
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
