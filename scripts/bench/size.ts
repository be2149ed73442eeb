/*
 * Adds up the bytes that arrive while the home tab loads and settles, then opens pages on top of
 * each other and reads the heap.
 */
import { firstLoadBudget, measureFirstLoad } from '@e2e/support/firstLoad'
import { heapOf, openOnTop, waitForFiles } from './phone'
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
    // Attached before the page is opened, so that its very first request counts too.
    cdp.on('Network.loadingFinished', (reply) => (bytes += reply.encodedDataLength))

    await page.goto(server.url)
    const firstLoad = await measureFirstLoad(page)
    await waitForFiles(page)
    // Read now, since the listener goes on counting while more pages open.
    const settled = bytes / 1000
    // Nine pages on top of the home tab make ten.
    for (let depth = 1; depth < 10; depth += 1) await openOnTop(phone, address)

    return {
      'first load, KB': firstLoad,
      'with preloads, fonts, pictures, KB': settled,
      'heap with ten pages open, MB': await heapOf(phone),
    }
  },
  targets: [
    { label: 'first load, KB', value: (kb) => kb['first load, KB'], atMost: firstLoadBudget },
  ],
}
