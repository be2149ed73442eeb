import type { CDPSession } from 'playwright-core'
import type { Phone, Question } from './phone'

/** An ordinary page: a list of its own, nothing heavy. */
const address = '/pages/my/export/index'

/** How long the app takes to start, and to open pages. */
export const start: Question = {
  runs: 7,
  async measure(phone) {
    const { page, cdp, server } = phone
    let bytes = 0
    cdp.on('Network.loadingFinished', (reply) => (bytes += reply.encodedDataLength))

    await page.goto(server.url, { waitUntil: 'commit' })
    const { painted, ready, firstLoad } = await page.evaluate(waitUntilReady)
    const firstCard = await page.evaluate(waitForCard)
    await page.waitForLoadState('networkidle')
    const settled = bytes
    const firstOpened = await openPage(phone)
    const back = await page.locator('body').evaluate(timeChange, -1)
    const openedAgain = await openPage(phone)
    for (let pages = 2; pages < 10; pages += 1) await openPage(phone)

    return {
      'first load, KB': Math.round(firstLoad / 1000),
      'with fonts and pictures, KB': Math.round(settled / 1000),
      'first paint, ms': Math.round(painted),
      'ready to use, ms': Math.round(ready),
      'first work on the home tab, ms': Math.round(firstCard),
      'first tap to opened page, ms': Math.round(firstOpened),
      'opened again, ms': Math.round(openedAgain),
      'back, ms': Math.round(back),
      'heap with ten pages open, MB': await heapSize(cdp),
    }
  },
}

/** Opens the page the way that works for every address: by tapping a message of the service. */
async function openPage({ page, server }: Phone) {
  const cid = await page.evaluate(() => JSON.parse(localStorage.getItem('app:pushClientId')!))
  server.push(cid, { title: 'bench', content: '', payload: address })
  const message = page.getByRole('status').getByRole('button', { name: 'bench' })
  return message.evaluate(timeChange, 1)
}

async function heapSize(cdp: CDPSession) {
  await cdp.send('Performance.enable')
  await cdp.send('HeapProfiler.collectGarbage')
  const { metrics } = await cdp.send('Performance.getMetrics')
  const { value } = metrics.find(({ name }) => name === 'JSHeapUsedSize')!
  return Math.round(value / 100_000) / 10
}

// The functions below run in the browser.

/** Milliseconds from the start of the load, and the bytes that it took. */
async function waitUntilReady() {
  while (!document.querySelector('.page main > *')) await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  const shown = performance.now()
  const loaded = performance.getEntries() as Array<PerformanceEntry & { transferSize?: number }>
  const firstLoad = loaded.reduce((sum, { transferSize = 0 }) => sum + transferSize, 0)
  let paint: PerformanceEntry | undefined
  while (!(paint = performance.getEntriesByName('first-contentful-paint')[0])) {
    await new Promise(requestAnimationFrame)
  }
  return { firstLoad, painted: paint.startTime, ready: Math.max(shown, paint.startTime) }
}

async function waitForCard() {
  while (!document.querySelector('main article')) await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  return performance.now()
}

/** Milliseconds from a tap, or the back button, until as many more pages are open and painted. */
async function timeChange(element: HTMLElement | SVGElement, more: number) {
  const wanted = document.querySelectorAll('section.page').length + more
  const start = performance.now()
  if (more < 0) history.back()
  else element.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  while (document.querySelectorAll('section.page').length !== wanted) {
    await new Promise(requestAnimationFrame)
  }
  await new Promise(requestAnimationFrame)
  return performance.now() - start
}
