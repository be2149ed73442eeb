import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, expect, inject, onTestFinished } from 'vitest'
import { startServer, type ServerOptions } from '@service/server'
import { screenshots } from './browser'
import { newPhone, slowDown, type PhoneOptions } from './phone'
import { slowdown, waitTimeout } from './timeouts'

interface Options extends PhoneOptions {
  /** The page to open; the home tab unless named. */
  path?: string
  /** Such as 'ios,wechat': see src/platform/runtime.ts. */
  device?: string
}

/** The built app on a phone, with a service of its own. Both end with the test. */
export async function openApp(options: Options & ServerOptions = {}) {
  const server = await startServer({ app: 'built', ...options })
  onTestFinished(() => server.close())
  return { server, ...(await openPhone(server.url, options)) }
}

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

/** A phone in the journeys' shared browser. The caller closes its context. */
export async function newTestPhone(url: string, options: PhoneOptions = {}) {
  browser ??= chromium.connect(inject('browser'))
  const page = await newPhone(await browser, url, options)
  page.setDefaultTimeout(waitTimeout)
  if (slowdown > 1) await slowDown(page, slowdown)
  return page
}

/** One more phone. The test fails if the app on it logs an error that was not allowed. */
export async function openPhone(url: string, options: Options = {}) {
  const { path = '/', device = 'android' } = options
  const page = await newTestPhone(url, options)
  const allowErrors = failOnErrors(page)
  await page.goto(`${url}${path}${path.includes('?') ? '&' : '?'}device=${device}`)

  const seeTab = (name: string) =>
    page.locator('a[aria-current=page]', { hasText: name }).filter({ visible: true }).waitFor()

  return {
    page,
    allowErrors,
    /** The address of the page on top, without its query. */
    place: () => new URL(page.url()).pathname,
    tap: (name: string) => page.getByRole('button', { name, exact: true }).click(),
    /** Fills in the field that has this label or placeholder. */
    type: (field: string, text: string) =>
      page
        .getByLabel(field, { exact: true })
        .or(page.getByPlaceholder(field, { exact: true }))
        .fill(text),
    /** Waits until the text is on the screen. */
    see: (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor(),
    /** Waits until a tab page is the one on top. */
    seeTab,
    openTab: async (name: string) => {
      await page.getByRole('link', { name, exact: true }).click()
      await seeTab(name)
    },
  }
}

/** Gives a function that takes patterns of the errors which a journey causes on purpose. */
function failOnErrors(page: Page) {
  const errors: string[] = []
  const allowed: RegExp[] = []
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)))
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
  })
  onTestFinished(async ({ task }) => {
    const unexpected = errors.filter((error) => !allowed.some((pattern) => pattern.test(error)))
    if (task.result?.state === 'fail' || unexpected.length > 0) {
      console.error(`Screenshot: ${await saveScreenshot(page, task.name)}`)
    }
    await page.context().close()
    expect(unexpected, `errors of the app: ${unexpected.join('\n')}`).toEqual([])
  })
  return (...patterns: RegExp[]) => void allowed.push(...patterns)
}

/** Gives the path of the picture. */
export async function saveScreenshot(page: Page, title: string) {
  const path = `${screenshots}/${title.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`
  await page.screenshot({ path })
  return path
}
