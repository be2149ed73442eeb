import { readFile } from 'node:fs/promises'
import type { Browser, CDPSession, Page } from 'playwright-core'
import type { FilmCamera } from '@e2e/support/filmCamera'
import { newPhone } from '@e2e/support/phone'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'

export interface Phone {
  page: Page
  cdp: CDPSession
  server: LocalServer
  camera?: FilmCamera
  /** The most memory that the app has taken so far, pictures included, in MB; 0 where it can't be read. */
  peakMemory(): Promise<number>
}

/** As a teacher's phone of some years ago, on a mobile network. */
const slowness = {
  cpu: 4,
  network: {
    offline: false,
    latency: 60,
    downloadThroughput: 1_125_000,
    uploadThroughput: 1_125_000,
  },
}

export const slowPhoneDescription = `CPU ${slowness.cpu} times slower, 9 Mbit/s, ${slowness.network.latency} ms latency`

export async function openPhone(browser: Browser, server: LocalServer, isSlow: boolean) {
  const before = await renderers(browser)
  const page = await newPhone(browser, server.url, { teacher: sampleTeacher })
  const cdp = await page.context().newCDPSession(page)
  await cdp.send('Network.enable')
  if (isSlow) {
    await cdp.send('Emulation.setCPUThrottlingRate', { rate: slowness.cpu })
    await cdp.send('Network.emulateNetworkConditions', slowness.network)
  }
  const peakMemory = async () => {
    const own = (await renderers(browser)).filter((id) => !before.includes(id))
    return Math.max(0, ...(await Promise.all(own.map(peakOfProcess))))
  }
  return { page, cdp, server, peakMemory }
}

/** Waits until fonts and preloaded pages have arrived: no file of the app has for a second. */
export async function waitForFiles(page: Page) {
  const countFiles = () =>
    performance.getEntriesByType('resource').filter(({ name }) => name.includes('/assets/')).length
  for (
    let before = -1, now = await page.evaluate(countFiles);
    now > before;
    now = await page.evaluate(countFiles)
  ) {
    before = now
    await page.waitForTimeout(1000)
  }
}

/** Opens any page on top of the others, the way that works for every address: by a push message. */
export async function openOnTop({ page, server }: Phone, address: string) {
  const pages = page.locator('section.page')
  const depth = await pages.count()
  const cid = await page.evaluate(() => JSON.parse(localStorage.getItem('app:pushClientId')!))
  server.push(cid, { title: 'bench', content: '', payload: address })
  await page.getByRole('status').getByRole('button', { name: 'bench' }).dispatchEvent('click')
  await pages.nth(depth).waitFor()
}

/** In MB, without what is no longer used. */
export async function heapOf({ cdp }: Phone) {
  await cdp.send('HeapProfiler.collectGarbage')
  const { usedSize } = await cdp.send('Runtime.getHeapUsage')
  return usedSize / 1_000_000
}

async function renderers(browser: Browser) {
  const cdp = await browser.newBrowserCDPSession()
  const { processInfo } = await cdp.send('SystemInfo.getProcessInfo')
  await cdp.detach()
  return processInfo.filter(({ type }) => type === 'renderer').map(({ id }) => id)
}

async function peakOfProcess(id: number) {
  const status = await readFile(`/proc/${id}/status`, 'utf8').catch(() => '')
  return Math.round(Number(/VmHWM:\s*(\d+)/.exec(status)?.[1] ?? 0) / 1000)
}
