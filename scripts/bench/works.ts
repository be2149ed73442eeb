import type { Question } from './phone'
import { scrollThrough } from './scrolling'

/** The home tab of a teacher who has used the app for a year: a thousand works in one list. */
export const works: Question = {
  seed: 'thousandWorks',
  // Minutes of scrolling are many frames.
  runs: 1,
  async measure(phone) {
    await phone.page.goto(phone.server.url, { waitUntil: 'networkidle' })
    const start = Date.now()
    const dropped = await scrollThrough(phone)

    return {
      'to the last of 1000 works, s': Math.round((Date.now() - start) / 1000),
      'frames dropped on the way, %': dropped,
      'peak memory, MB': await phone.peakMemory(),
    }
  },
}
