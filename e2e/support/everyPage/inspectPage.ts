import { setTimeout as delay } from 'node:timers/promises'
import type { Page, Request } from 'playwright-core'
import { fixedColours } from '@e2e/support/fixedColours'
import { waitTimeout } from '@e2e/support/timeouts'
import { findAccessibilityFaults } from './accessibility'
import { watchErrors } from './errors'
import { sendAsOpener } from './messages'
import { readScreen, scrollToEnd, type Screen } from './screen'

interface Inspection {
  url: string
  messages?: Record<string, unknown>
  runningJobs?: string[]
  /** With a failing service the page may show its failure view and log why. */
  isHealthy: boolean
  /** Milliseconds that the page may take to load. */
  timeout?: number
  exemptColours?: string[]
}

/** Opens a page and lists what is wrong with it, at its top and at its end. */
export async function inspectPage(page: Page, inspection: Inspection): Promise<string[]> {
  const { url, messages, isHealthy } = inspection
  const readErrors = await watchErrors(page)
  const requests = watchRequests(page)
  await page.goto(url)
  if (messages) await sendAsOpener(page, messages)

  const top = await settledScreen(page, requests, inspection)
  const { pathname } = new URL(page.url())
  if (pathname !== new URL(url).pathname) return [`another page is on top: ${pathname}`]

  const findings = [
    ...screenFindings(top, isHealthy),
    ...(await findAccessibilityFaults(page, inspection.exemptColours ?? fixedColours)),
  ]
  if (top.loading.length === 0 && (await page.evaluate(scrollToEnd))) {
    findings.push(...screenFindings(await settledScreen(page, requests, inspection), isHealthy))
  }
  const errors = await readErrors()
  return [
    ...new Set([
      ...labelled('uncaught error', errors.uncaught),
      ...labelled('error reported to monitoring', errors.reported),
      ...labelled('logged error', isHealthy ? errors.logged : []),
      ...findings,
    ]),
  ]
}

const screenFindings = (screen: Screen, isHealthy: boolean) => [
  ...(screen.isBlank && screen.loading.length === 0 ? ['blank screen'] : []),
  ...labelled('still loading', screen.loading),
  ...labelled('failure view', isHealthy ? screen.failureViews : []),
  ...labelled('raw value', screen.rawValues),
  ...labelled('wider than the screen', screen.tooWide),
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
  return pending
}

/** The screen once nothing loads or changes any more, or as it is when the time is up. */
async function settledScreen(page: Page, requests: Set<Request>, inspection: Inspection) {
  const { runningJobs = [], timeout = waitTimeout } = inspection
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
