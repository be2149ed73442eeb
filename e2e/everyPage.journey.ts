/**
 * Opens every built page on a small phone, from the addresses in e2e/<area>/pages.ts.
 * npm test -- e2e/everyPage -t zw/editPractice     one page; likewise an area or a condition
 */
import { describe, expect, it } from 'vitest'
import { routes } from '@/config/routes'
import type { Fault } from '@service/core/http/faults'
import { sampleTeacher } from '@service/school/samples'
import { startServer } from '@service/server'
import {
  findAddresses,
  findBuiltPages,
  findMismatches,
  fromSamples,
} from './support/everyPage/addresses'
import { inspectPage } from './support/everyPage/inspectPage'
import { newTestPhone, saveScreenshot } from './support/harness'

/** The fault that every call of the service meets. None of them ends the session. */
const conditions: Record<string, Fault['kind'] | undefined> = {
  healthy: undefined,
  refusing: 'refuse',
  'empty (data: null)': 'nullData',
  'empty (no data)': 'noData',
}

const addresses = findAddresses()

it('has an address for every built page, and a page for every address', () => {
  expect(findMismatches(findBuiltPages(routes), addresses)).toEqual([])
})

for (const address of addresses) {
  const { area, path, variant, signedOut } = address

  describe.concurrent(`${area}: ${path}${variant ? ` (${variant})` : ''}`, () => {
    it.for(Object.keys(conditions))('%s', async (condition, { task, onTestFinished }) => {
      const server = await startServer({ app: 'built' })
      onTestFinished(() => server.close())
      // What is being graded or exported stays so, however long the visit takes.
      server.clock.holdJobs()
      const page = await newTestPhone(server.url, {
        size: 'smallPhone',
        teacher: signedOut ? undefined : sampleTeacher,
        storage: fromSamples(address.storage, server),
      })
      onTestFinished(() => page.context().close())
      const kind = conditions[condition]
      if (kind) server.faults.add({ path: '/xcx/api/', kind })

      const query = Object.entries({ ...fromSamples(address.query, server), device: 'android' })
        .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
        .join('&')
      const findings = await inspectPage(page, {
        url: `${server.url}${path}?${query}`,
        messages: fromSamples(address.messages, server),
        runningJobs: address.runningJobs,
        isHealthy: !kind,
      })

      if (findings.length === 0) return
      const screenshot = await saveScreenshot(page, task.fullTestName)
      expect.fail([`${path}, ${condition} (${screenshot})`, ...findings].join('\n  - '))
    })
  })
}
