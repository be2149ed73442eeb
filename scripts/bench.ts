/**
 * npm run bench                                 how fast the built app is
 * npm run bench -- '/pages/zw/index?id=1'       with another page to open
 */
import { chromium, type CDPSession, type Page } from 'playwright-core'
import { build } from 'vite'
import { newPhone } from '../e2e/phone'
import { sampleTeacher } from '../service/seeds/default'
import { startServer } from '../service/server'
import { provideBrowser } from './browser'

const address = process.argv[2] ?? '/pages/login/resetPassword/index'
const runs = 7

await build({ logLevel: 'error' })
const server = await startServer({ app: 'built' })
const browser = await chromium.launch({ executablePath: await provideBrowser() })

const here = async () => {}
const slowPhone = async (cdp: CDPSession) => {
  const bytesPerSecond = 9_000_000 / 8
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await cdp.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 60,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  })
}

// Not counted: the server compresses a file when it is first asked for.
await measure(here)
const onThisMachine = await medians(here)
const onSlowPhone = await medians(slowPhone)
await browser.close()
await server.close()

console.log(`Built app, opening ${address} from the home tab. Medians of ${runs} runs.`)
print('', 'this machine', 'slow phone')
for (const what in onThisMachine) print(what, onThisMachine[what], onSlowPhone[what])

function print(what: string, ...values: unknown[]) {
  console.log(what.padEnd(32) + values.map((value) => String(value).padStart(14)).join(''))
}

async function medians(setUp: typeof slowPhone) {
  const results: Array<Record<string, number>> = []
  for (let run = 0; run < runs; run += 1) results.push(await measure(setUp))
  return Object.fromEntries(
    Object.keys(results[0]).map((what) => {
      const values = results.map((result) => result[what]).sort((a, b) => a - b)
      return [what, values[(runs - 1) / 2]]
    }),
  )
}

/** One start of the app on a phone that has never seen it. */
async function measure(setUp: typeof slowPhone) {
  const page = await newPhone(browser, server.url, { teacher: sampleTeacher })
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Network.enable')
  await cdp.send('Performance.enable')
  await setUp(cdp)
  let bytes = 0
  cdp.on('Network.loadingFinished', (reply) => (bytes += reply.encodedDataLength))

  await page.goto(server.url)
  const { painted, ready } = await page.evaluate(waitUntilReady)
  const firstLoad = bytes
  await page.waitForLoadState('networkidle')
  const settled = bytes
  const firstOpened = await openPage(page)
  const back = await page.locator('body').evaluate(timeChange, -1)
  const openedAgain = await openPage(page)
  for (let pages = 2; pages < 10; pages += 1) await openPage(page)
  const heap = await heapSize(cdp)
  await page.context().close()

  return {
    'first load, KB': Math.round(firstLoad / 1000),
    'with fonts and pictures, KB': Math.round(settled / 1000),
    'first paint, ms': Math.round(painted),
    'ready to use, ms': Math.round(ready),
    'first tap to opened page, ms': Math.round(firstOpened),
    'opened again, ms': Math.round(openedAgain),
    'back, ms': Math.round(back),
    'heap with ten pages open, MB': Math.round(heap / 100_000) / 10,
  }
}

/** Opens the page the way that works for every address: by tapping a message of the service. */
async function openPage(page: Page) {
  const cid = await page.evaluate(() => JSON.parse(localStorage.getItem('app:pushClientId')!))
  server.push(cid, { title: 'bench', content: '', payload: address })
  const message = page.getByRole('status').getByRole('button', { name: 'bench' })
  return message.evaluate(timeChange, 1)
}

async function heapSize(cdp: CDPSession) {
  await cdp.send('HeapProfiler.collectGarbage')
  const { metrics } = await cdp.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'JSHeapUsedSize')!.value
}

// The functions below run in the browser.

/** Milliseconds from the start of the load. */
async function waitUntilReady() {
  while (!document.querySelector('.page main > *')) await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  const shown = performance.now()
  let paint: PerformanceEntry | undefined
  while (!(paint = performance.getEntriesByName('first-contentful-paint')[0])) {
    await new Promise(requestAnimationFrame)
  }
  return { painted: paint.startTime, ready: Math.max(shown, paint.startTime) }
}

/** Milliseconds from a tap, or the back button, until as many more pages are open and painted. */
async function timeChange(element: HTMLElement | SVGElement, more: number) {
  const pages = document.getElementsByClassName('page')
  const wanted = pages.length + more
  const start = performance.now()
  if (more < 0) history.back()
  else element.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  while (pages.length !== wanted) await new Promise(requestAnimationFrame)
  await new Promise(requestAnimationFrame)
  return performance.now() - start
}
