import { mkdirSync } from 'node:fs'
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, expect, onTestFinished } from 'vitest'
import { findBrowser } from '../scripts/browser'
import { startServer, type ServerOptions } from '../service/server'

const sizes = { phone: { width: 390, height: 844 }, tablet: { width: 820, height: 1180 } }
const screenshots = '.cache/failedJourneys'

interface PhoneOptions {
  /** The page to open; the home tab unless named. */
  path?: string
  /** Such as 'ios,wechat': see src/platform/runtime.ts. */
  device?: string
  size?: keyof typeof sizes
  /** Is signed in from the start. */
  teacher?: { phone: string; password: string }
  /** Opened for the first time: Android then asks for consent before anything else. */
  firstLaunch?: boolean
}

/** The built app on a phone, with a service of its own. Both end with the test. */
export async function openApp(options: PhoneOptions & ServerOptions = {}) {
  const server = await startServer({ app: 'built', ...options })
  onTestFinished(() => server.close())
  return { server, ...(await openPhone(server.url, options)) }
}

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

/** One more phone. The test fails if the app on it logs an error that was not allowed. */
export async function openPhone(url: string, options: PhoneOptions = {}) {
  const { path = '/', device = 'android', size = 'phone', teacher, firstLaunch } = options
  browser ??= chromium.launch({ executablePath: findBrowser() })
  const context = await (
    await browser
  ).newContext({
    viewport: sizes[size],
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  await context.addInitScript(fillStorage, {
    ...(!firstLaunch && { launchConsent: true }),
    ...(teacher && (await signIn(url, teacher))),
  })
  const page = await context.newPage()
  page.setDefaultTimeout(15_000)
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
    type: (field: string, text: string) => page.getByLabel(field, { exact: true }).fill(text),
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
      await page.screenshot({ path: screenshotFile(task.name) })
    }
    await page.context().close()
    expect(unexpected, 'errors of the app').toEqual([])
  })
  return (...patterns: RegExp[]) => void allowed.push(...patterns)
}

function screenshotFile(journey: string) {
  mkdirSync(screenshots, { recursive: true })
  const file = `${screenshots}/${journey.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`
  console.error(`Screenshot: ${file}`)
  return file
}

/** Runs in the browser at every page load, and acts at the first. */
function fillStorage(kept: object) {
  if (sessionStorage.getItem('journey')) return
  sessionStorage.setItem('journey', 'under way')
  for (const [key, value] of Object.entries(kept)) {
    localStorage.setItem(`app:${key}`, JSON.stringify(value))
  }
}

/** What the phone keeps of a teacher who has signed in before. */
async function signIn(url: string, { phone, password }: { phone: string; password: string }) {
  const call = async (path: string, init?: RequestInit) => {
    const reply = await fetch(`${url}/xcx/api/user/auth/${path}`, init)
    return (await reply.json()).data
  }
  const session = await call('login/password', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, password, deviceType: 'APP' }),
  })
  const identity = await call('identify/info', { headers: { token: session.token } })
  return { ...session, ...(identity && { user_current_identity: identity }) }
}
