/**
 * Opens every page on a small phone, from the addresses in e2e/<area>/pages.ts.
 * npm test -- e2e/everyPage -t zw/editPractice     one page
 * npm test -- e2e/everyPage -t essays:             one area
 */
import { chromium, type Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { routes } from '@/config/routes'
import type { Fault } from '@service/core/http/faults'
import { sampleTeacher } from '@service/school/samples'
import { startServer } from '@service/server'
import { launchOptions } from './support/browser'
import {
  findAddresses,
  findMismatches,
  fromSamples,
  withQuery,
} from './support/everyPage/addresses'
import { createInspector } from './support/everyPage/inspector'
import { fixedColours } from './support/fixedColours'
import { newPhone, resetStorage } from './support/phone'
import { newJourneyPage, saveScreenshot } from './support/sharedBrowser'

/** The fault that every call of the service meets. None of them ends the session. */
const conditions: Record<string, Fault['kind'] | undefined> = {
  healthy: undefined,
  refusing: 'refuse',
  'empty (data: null)': 'nullData',
  'empty (no data)': 'noData',
}

const addresses = findAddresses()

// Its own: all these phones are in one process, and talk to it faster than to the shared one.
let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch(await launchOptions())
})
afterAll(() => browser.close())

it('has an address for every page, and a page for every address', () => {
  const pages = routes.map(({ path }) => `/${path}`)
  expect(findMismatches(pages, addresses)).toEqual([])
})

for (const address of addresses) {
  const { area, path, variant, signedOut } = address
  const title = `${area}: ${path}${variant ? ` (${variant})` : ''}`

  it.concurrent(title, async ({ onTestFinished }) => {
    const server = await startServer({ app: 'built' })
    onTestFinished(() => server.close())
    // What is being graded or exported stays so, however long the visits take.
    server.clock.holdJobs()
    const page = await newJourneyPage(
      () =>
        newPhone(browser, server.url, {
          size: 'smallPhone',
          teacher: signedOut ? undefined : sampleTeacher,
          storage: fromSamples(address.storage, server),
        }),
      browser,
    )
    onTestFinished(() => page.context().close())
    const inspect = await createInspector(page, fixedColours)
    const url = server.url + withQuery(address, server, { device: 'android' })

    const failures: string[] = []
    for (const [condition, kind] of Object.entries(conditions)) {
      server.faults.clear()
      if (kind) server.faults.add({ path: '/xcx/api/', kind })
      const findings = await inspect({
        url,
        messages: fromSamples<object>(address.messages, server),
        runningJobs: address.runningJobs,
        isHealthy: !kind,
        isLeft: !kind && !address.mayLose,
        sheets: kind ? [] : address.sheets,
      })
      if (findings.length > 0) {
        const screenshot = await saveScreenshot(page, `${title} ${condition}`)
        failures.push([`${path}, ${condition} (${screenshot})`, ...findings].join('\n  - '))
      }
      await resetStorage(page)
    }
    if (failures.length > 0) expect.fail(failures.join('\n'))
  })
}
