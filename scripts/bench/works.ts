/*
 * Opens the home tab with a thousand works on the server and scrolls to its end, noting the time,
 * the dropped frames and the peak memory.
 */
import { scrollThrough } from './scrolling'
import type { Section } from './section'

export const works: Section = {
  description:
    'the home tab after a year, a thousand works, is scrolled to its end (a minute each)',
  seed: 'thousandWorks',
  // One run has thousands of frames.
  runs: 1,
  async measure(phone) {
    await phone.page.goto(phone.server.url, { waitUntil: 'networkidle' })
    // The clock starts once the network is idle, so the time leaves out the first load.
    const start = Date.now()
    const dropped = await scrollThrough(phone)

    return {
      'to the last of 1000 works, s': Math.round((Date.now() - start) / 1000),
      'frames dropped on the way, %': dropped,
      'peak memory, MB': await phone.peakMemory(),
    }
  },
}
