import { mkdirSync } from 'node:fs'
import { chromium, type Browser } from 'playwright-core'
import { afterAll, expect, onTestFinished, type TestContext } from 'vitest'
import { findBrowser } from '../scripts/browser'
import { startServer, type ServerOptions } from '../service/server'

const sizes = { phone: { width: 390, height: 844 }, tablet: { width: 820, height: 1180 } }
const screenshots = '.cache/failedJourneys'

interface Options extends Pick<ServerOptions, 'seed' | 'clockSpeed' | 'app'> {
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

let browser: Promise<Browser> | undefined
afterAll(async () => (await browser)?.close())

/**
 * A phone with the built app, and a service of its own behind it. Both end with the test, which
 * fails if the app has logged an error that was not allowed.
 */
export async function openApp(options: Options = {}) {
  const { path = '/', device = 'android', size = 'phone', teacher, firstLaunch } = options
  const server = await startServer({ app: 'built', ...options })
  onTestFinished(() => server.close())

  const kept = {
    ...(!firstLaunch && { launchConsent: true }),
    ...(teacher && (await signIn(server.url, teacher))),
  }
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
  await context.addInitScript(fillStorage, kept)
  const page = await context.newPage()
  page.setDefaultTimeout(15_000)

  const errors: string[] = []
  const allowed: RegExp[] = []
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)))
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
  })
  onTestFinished(async ({ task }) => {
    const unexpected = errors.filter((error) => !allowed.some((pattern) => pattern.test(error)))
    if (task.result?.state === 'fail' || unexpected.length > 0) {
      await page.screenshot({ path: screenshotFile(task) })
    }
    await context.close()
    expect(unexpected, 'errors of the app').toEqual([])
  })

  await page.goto(`${server.url}${path}${path.includes('?') ? '&' : '?'}device=${device}`)

  const seeTab = (name: string) =>
    page.locator('a[aria-current=page]', { hasText: name }).filter({ visible: true }).waitFor()

  return {
    page,
    server,
    /** The address of the page on top, without its query. */
    place: () => new URL(page.url()).pathname,
    tap: (name: string) => page.getByRole('button', { name, exact: true }).click(),
    type: (field: string, text: string) => page.getByLabel(field, { exact: true }).fill(text),
    /** Waits until the text is on the screen. */
    see: (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor(),
    openTab: async (name: string) => {
      await page.getByRole('link', { name, exact: true }).click()
      await seeTab(name)
    },
    /** Waits until a tab page is the one on top. */
    seeTab,
    /** Errors that this journey causes on purpose. */
    allowErrors: (...patterns: RegExp[]) => void allowed.push(...patterns),
  }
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

function screenshotFile({ name }: TestContext['task']) {
  mkdirSync(screenshots, { recursive: true })
  const file = `${screenshots}/${name.replace(/[^\p{L}\p{N}]+/gu, '-')}.png`
  console.error(`Screenshot: ${file}`)
  return file
}
