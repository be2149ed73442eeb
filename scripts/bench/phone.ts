import { readFile } from 'node:fs/promises'
import type { Browser, CDPSession, Page } from 'playwright-core'
import { newPhone } from '@e2e/support/phone'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'

/** What one measurement gives, by what the table calls it. */
export type Figures = Record<string, number>

/** One thing that a teacher waits for, measured on a phone that has never seen the app. */
export interface Question {
  /** The sample data of the service. */
  seed?: string
  /** The table shows the median. */
  runs: number
  measure(phone: Phone): Promise<Figures>
}

export interface Phone {
  page: Page
  cdp: CDPSession
  server: LocalServer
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
