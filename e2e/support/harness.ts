import type { Page } from 'playwright-core'
import { expect, onTestFinished } from 'vitest'
import { startServer, type LocalServer, type ServerOptions } from '@service/server'
import type { FilmCamera } from './filmCamera'
import { newPhone, type PhoneOptions } from './phone'
import { newJourneyPage, saveScreenshot } from './sharedBrowser'

interface Options extends PhoneOptions {
  /** The page to open; the home tab unless named. */
  path?: string
  /** Such as 'ios,wechat': see src/platform/simulation/device.ts. */
  device?: string
  /** Has a camera whose picture the test chooses: see `openFilmCamera`. */
  camera?: FilmCamera
  /** Milliseconds after which a locator gives up, where the usual 15 s can't do. */
  timeout?: number
}

interface AppOptions extends Omit<Options, 'path'>, ServerOptions {
  /** A function for a path that names a record or an address of the service. */
  path?: string | ((server: LocalServer) => string)
}

/** The built app on a phone, with a service of its own. Both end with the test. */
export async function openApp({ path, ...options }: AppOptions = {}) {
  const server = await startServer({ app: 'built', ...options })
  onTestFinished(() => server.close())
  const phone = await openPhone(server.url, {
    api: server.urlOf('/xcx/api'),
    ...options,
    path: typeof path === 'function' ? path(server) : path,
  })
  return { server, ...phone }
}

/** A phone for a running service. The test fails on a logged error that was not allowed. */
export async function openPhone(url: string, options: Options = {}) {
  const { path = '/', device = 'android' } = options
  const page = await newJourneyPage(
    (browser) => newPhone(browser, url, options),
    options.camera?.browser,
  )
  if (options.timeout) page.setDefaultTimeout(options.timeout)
  const allowErrors = failOnErrors(page)
  await page.goto(`${url}${path}${path.includes('?') ? '&' : '?'}device=${device}`)

  const seeTab = (name: string) =>
    page.locator('a[aria-current=page]', { hasText: name }).filter({ visible: true }).waitFor()

  return {
    page,
    allowErrors,
    /** The path of the page on top. */
    currentPath: () => new URL(page.url()).pathname,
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
    // The app may still load something that a journey answers in the service's place.
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    await page.context().close()
    expect(unexpected, `errors of the app: ${unexpected.join('\n')}`).toEqual([])
  })
  return (...patterns: RegExp[]) => void allowed.push(...patterns)
}
