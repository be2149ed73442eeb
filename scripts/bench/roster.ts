/*
 * Measures the longest pause of the page while a large class is opened from the list, and again
 * while its roster is scrolled to the end. The class is filled on the server first, and the button
 * is located before the watching starts, so that the tap itself needs only coordinates. Each phase
 * has its own watcher, and the longer pause is held against the target.
 */
import { pupils, pupilsOf } from '@service/school/classes'
import { sampleClasses } from '@service/school/samples'
import type { LocalServer } from '@service/server'
import { watchPauses } from './pauses'
import { waitForFiles } from './phone'
import { scrollToEnd } from './scrolling'
import type { Section } from './section'

const size = 200

export const roster: Section = {
  description: `a class of ${size} pupils is opened from the list of classes, and scrolled to its end`,
  runs: 3,
  async measure(phone) {
    const { page, server } = phone
    const { className, lastPupil } = fillClass(server)
    await page.goto(`${server.url}/pages/class/index`)
    const card = page.getByRole('article').filter({ hasText: className })
    const entry = card.getByRole('button', { name: '学生花名册' })
    await entry.waitFor()
    await waitForFiles(page)
    // The button has been waited for, so it is visible and has a box. Ten pixels in from its
    // corner, the tap lands on it.
    const { x, y } = (await entry.boundingBox())!

    const longestOpening = await watchPauses(page)
    // Looking for something on the page would be work for the phone too.
    await page.touchscreen.tap(x + 10, y + 10)
    // A fixed time instead of waiting for an element, for the same reason.
    await page.waitForTimeout(3000)
    const opening = await longestOpening()
    const longestScrolling = await watchPauses(page)
    await scrollToEnd(phone)
    const scrolling = await longestScrolling()
    // Comes after the pauses are read, so that the search doesn't count. It fails the run if the
    // scrolling did not bring up the last pupil.
    await page.getByText(lastPupil, { exact: true }).waitFor()

    return {
      'longest pause while it opens, ms': opening,
      'longest pause while scrolled, ms': scrolling,
    }
  },
  targets: [
    {
      label: 'longest pause, ms',
      value: (ms) =>
        Math.max(ms['longest pause while it opens, ms'], ms['longest pause while scrolled, ms']),
      atMost: 50,
    },
  ],
}

function fillClass(server: LocalServer) {
  const { id: classId, name: className } = sampleClasses(server).sunflowers
  for (let count = pupilsOf(server.state, classId).length; count < size; count += 1) {
    pupils(server.state).add({ classId, name: `学生${count + 1}`, studentNo: String(count + 1) })
  }
  // This name exists only if the class had fewer than 200 pupils before: the last one added gets
  // number 200.
  return { className, lastPupil: `学生${size}` }
}
