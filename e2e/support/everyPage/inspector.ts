import { setTimeout as delay } from 'node:timers/promises'
import type { Page, Request } from 'playwright-core'
import { waitTimeout } from '@e2e/support/timeouts'
import { createAccessibilityCheck } from './accessibility'
import { findCutTexts } from './cutTexts'
import { watchErrors } from './errors'
import { checkLeaving, checkSheet } from './leaving'
import { sendAsOpener } from './messages'
import { readScreen, scrollRange, type Screen } from './screen'
import { findSmallTapAreas } from './tapAreas'

export interface Visit {
  url: string
  messages?: object
  runningJobs?: string[]
  /** With a failing service the page may show its failure view and log why. */
  isHealthy: boolean
  /** The page is also left, untouched and with typed text. */
  isLeft?: boolean
  /** The buttons that open a form in a sheet, which is left with typed text. */
  sheets?: string[]
  /** Milliseconds that the page may take to load. */
  timeout?: number
}

/** In pixels; a paged list could go on for ever. */
const tallestScreen = 8000

/** Gives a function that opens an address and lists what is wrong with the page. */
export async function createInspector(page: Page, exemptColours: string[]) {
  const takeErrors = await watchErrors(page)
  const requests = watchRequests(page)
  const checkAccessibility = createAccessibilityCheck(page, exemptColours)
  const phone = page.viewportSize()!

  /**
   * Stretches the screen to the page's length: lazy content is rendered only near the viewport, and
   * axe can't tell the contrast of text outside it. Gives nothing if the page fits as it is.
   */
  async function wholePage(visit: Visit) {
    let screen: Screen | undefined
    // Content that has been rendered may be longer than its placeholder.
    for (let round = 0; round < 3; round += 1) {
      const before = page.viewportSize()!.height
      const height = Math.min(tallestScreen, before + (await page.evaluate(scrollRange)))
      if (height === before) break
      await page.setViewportSize({ ...phone, height })
      screen = await settledScreen(page, requests, visit)
      if (screen.loading.length > 0) break
    }
    return screen
  }

  async function inspectScreens(visit: Visit) {
    const check = async (screen: Screen) => [
      ...screenFindings(screen, visit.isHealthy),
      ...(await checkAccessibility()),
    ]
    const first = await settledScreen(page, requests, visit)
    const { pathname } = new URL(page.url())
    if (pathname !== new URL(visit.url).pathname) return [`another page is on top: ${pathname}`]
    const findings = await check(first)
    const whole = first.loading.length === 0 && (await wholePage(visit))
    return whole ? [...findings, ...(await check(whole))] : findings
  }

  async function open(visit: Visit) {
    await page.setViewportSize(phone)
    await page.goto(visit.url)
    if (visit.messages) await sendAsOpener(page, visit.messages)
  }

  async function reopen(visit: Visit) {
    await open(visit)
    await settledScreen(page, requests, visit)
  }

  return async (visit: Visit): Promise<string[]> => {
    await open(visit)
    const findings = await inspectScreens(visit)
    const cutTexts = await page.evaluate(findCutTexts)
    const smallTapAreas = await page.evaluate(findSmallTapAreas)
    const showsSession = await page.evaluate(hasSessionInAddress)
    const left = visit.isLeft ? await checkLeaving(page, () => reopen(visit)) : []
    for (const button of visit.sheets ?? []) {
      await reopen(visit)
      left.push(...(await checkSheet(page, button)))
    }
    const errors = await takeErrors()
    return [
      ...new Set([
        ...labelled('uncaught error', errors.uncaught),
        ...labelled('error in a view', errors.caught),
        ...labelled('logged error', visit.isHealthy ? errors.logged : []),
        ...findings,
        ...labelled('text cut off', cutTexts),
        ...labelled('small tap area', smallTapAreas),
        ...(showsSession ? ['the session is in the address'] : []),
        ...left,
      ]),
    ]
  }
}

/** Runs in the browser, whose history keeps the addresses. */
export function hasSessionInAddress(): boolean {
  const token = JSON.parse(localStorage.getItem('app:token') ?? '""') as string
  return Boolean(token) && (location.href + JSON.stringify(history.state)).includes(token)
}

const screenFindings = (screen: Screen, isHealthy: boolean) => [
  ...(screen.isBlank && screen.loading.length === 0 ? ['blank screen'] : []),
  ...labelled('still loading', screen.loading),
  ...labelled('failure view', isHealthy ? screen.failureViews : []),
  ...labelled('raw value', screen.rawValues),
  ...labelled('wider than the screen', screen.tooWide),
  ...labelled('text field under 16 px', screen.smallFields),
]

const labelled = (label: string, details: string[]) => details.map((it) => `${label}: ${it}`)

/** The requests under way. No page waits for fonts, and a sound may stream for ever. */
function watchRequests(page: Page) {
  const pending = new Set<Request>()
  page.on('request', (request) => {
    if (!['font', 'media'].includes(request.resourceType())) pending.add(request)
  })
  page.on('requestfinished', (request) => pending.delete(request))
  page.on('requestfailed', (request) => pending.delete(request))
  // The requests of a document that was left may never report their end.
  page.on('request', (request) => {
    if (request.isNavigationRequest() && !request.frame().parentFrame()) pending.clear()
  })
  return pending
}

/** The screen once nothing loads or changes any more, or as it is when the time is up. */
async function settledScreen(page: Page, requests: Set<Request>, visit: Visit) {
  const { runningJobs = [], timeout = waitTimeout } = visit
  const deadline = Date.now() + timeout
  let before: string | undefined
  for (;;) {
    await page.evaluate(() => new Promise(requestAnimationFrame))
    const screen = await page.evaluate(readScreen, runningJobs)
    const isLoading = requests.size > 0 || screen.loading.length > 0 || screen.isBlank
    const now = isLoading || screen.isAnimating ? undefined : screen.fingerprint
    if ((now && now === before) || Date.now() > deadline) return screen
    before = now
    await delay(100)
  }
}
