import type { CDPSession } from 'playwright-core'
import { firstLoadBudget, measureFirstLoad } from '@e2e/support/firstLoad'
import { waitForFiles, type Phone } from './phone'
import type { Section } from './section'

/** An ordinary page: a list of its own, nothing heavy. */
const address = '/pages/my/export/index'

export const size: Section = {
  description: 'what the home tab downloads, and the memory that ten open pages take',
  // Bytes hardly differ from run to run.
  runs: 1,
  async measure(phone) {
    const { page, cdp, server } = phone
    let bytes = 0
    cdp.on('Network.loadingFinished', (reply) => (bytes += reply.encodedDataLength))

    await page.goto(server.url)
    const firstLoad = await measureFirstLoad(page)
    await waitForFiles(page)
    const settled = bytes / 1000
    for (let depth = 1; depth < 10; depth += 1) await openPage(phone, depth)

    return {
      'first load, KB': firstLoad,
      'with preloads, fonts, pictures, KB': settled,
      'heap with ten pages open, MB': await heapSize(cdp),
    }
  },
  targets: [
    { label: 'first load, KB', value: (kb) => kb['first load, KB'], atMost: firstLoadBudget },
  ],
}

/** Opens the page the way that works for every address: by tapping a push message. */
async function openPage({ page, server }: Phone, depth: number) {
  const cid = await page.evaluate(() => JSON.parse(localStorage.getItem('app:pushClientId')!))
  server.push(cid, { title: 'bench', content: '', payload: address })
  await page.getByRole('status').getByRole('button', { name: 'bench' }).dispatchEvent('click')
  await page.locator('section.page').nth(depth).waitFor()
}

async function heapSize(cdp: CDPSession) {
  await cdp.send('Performance.enable')
  await cdp.send('HeapProfiler.collectGarbage')
  const { metrics } = await cdp.send('Performance.getMetrics')
  return metrics.find(({ name }) => name === 'JSHeapUsedSize')!.value / 1_000_000
}
