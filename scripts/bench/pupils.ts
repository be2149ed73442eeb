/*
 * Measures how fast the result of each pupil appears as a teacher steps from tab to tab, and how
 * much the heap grows on the way. A class of graded works is prepared on the server, with their
 * pictures read beforehand, and the page opens at the first pupil. Each step is timed inside the
 * browser, from the end of the server's reply to the paint of the selected tab. The heap after the
 * first ten pupils is the base for the growth.
 */
import { gradingOf } from '@service/areas/smartHomework/intake'
import { smartGrader, smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { picturesOf } from '@service/areas/smartHomework/sheetPictures'
import { readStored } from '@service/core/storage'
import { pupils as allPupils, pupilsOf } from '@service/school/classes'
import { forHomework, worksIn } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import { installTimersIn } from './paintTimes'
import { heapOf, waitForFiles } from './phone'
import type { Section } from './section'

const size = 50
/** The first ones still load code. */
const warmUp = 10

export const pupils: Section = {
  description: `a teacher steps through the results of ${size} pupils`,
  runs: 3,
  async measure(phone) {
    const { page, server } = phone
    const { homeworkId, answerId } = await gradeAll(server)
    await installTimersIn(phone)
    const address = '/pages/homework/smart/correctResult/index'
    await page.goto(`${server.url}${address}?homeworkId=${homeworkId}&answerId=${answerId}`)
    await page
      .getByRole('tab')
      .nth(size - 1)
      .waitFor()
    await waitForFiles(page)

    const times: number[] = []
    let heapBefore = 0
    // Starts at 2 because the page was opened with the first pupil's result, which leaves 49
    // steps.
    for (let place = 2; place <= size; place += 1) {
      times.push(await page.evaluate(timeStep, place))
      // Read between two steps, so that collecting garbage falls into none of the measured times.
      if (place === warmUp) heapBefore = await heapOf(phone)
    }
    return {
      'from reply to screen, median, ms': times.toSorted((a, b) => a - b)[size / 2],
      'from reply to screen, longest, ms': Math.max(...times),
      'heap, MB': heapBefore,
      [`heap grown after ${size - warmUp} more, MB`]: (await heapOf(phone)) - heapBefore,
    }
  },
  targets: [
    {
      label: 'each pupil, ms',
      value: (ms) => ms['from reply to screen, longest, ms'],
      atMost: 100,
    },
    {
      label: 'heap grown, %',
      // Growth as a share of the heap after the warm-up: 2 MB more on 40 MB gives 5.
      value: (mb) => (mb[`heap grown after ${size - warmUp} more, MB`] / mb['heap, MB']) * 100,
      atMost: 10,
    },
  ],
}

async function gradeAll(server: LocalServer) {
  const { state, clock } = server
  const { open: homework } = sampleSmartHomework(server)
  const { id: homeworkId, classId } = homework
  // The pictures are taken from a sample work before the works are deleted, and every new work
  // shares them.
  const [{ userImgAnswerList }] = worksIn(state, smartWorks, { homeworkId })
  // Without this, the sample's works would stand beside the new ones for the same homework.
  for (const work of worksIn(state, smartWorks, { homeworkId })) smartWorks(state).delete(work.id)
  for (let count = pupilsOf(state, classId).length; count < size; count += 1) {
    allPupils(state).add({ classId, name: `学生${count + 1}`, studentNo: String(count + 1) })
  }
  const works = pupilsOf(state, classId).map((pupil, position) => {
    const work = smartWorks(state).add({
      ...forHomework(clock, homework, pupil),
      ...gradingOf(homework),
      status: 'Corrected',
      subject: 'Chinese',
      userImgAnswerList,
    })
    // The position in the class goes along, so it differs from work to work.
    smartGrader.grade(work, position)
    return work
  })
  // A real service draws its marks elsewhere, and beforehand.
  const pages = works.flatMap((work) => picturesOf(state, work).marked)
  const addresses = pages.flatMap(({ imgUrl, resizeUrl }) => [imgUrl, resizeUrl!])
  // What is read is thrown away: the reading itself is the point, so that it has happened before
  // the page asks for these pictures.
  await Promise.all(addresses.map((address) => readStored(state, address)))
  return { homeworkId, answerId: works[0].id }
}

/** Runs in the browser: milliseconds from the reply for this pupil until the result is painted. */
async function timeStep(place: number): Promise<number> {
  // Drops the entries of earlier steps, or the search below would find the reply for a pupil
  // before this one.
  performance.clearResourceTimings()
  const tab = `[role=tab]:nth-child(${place})`
  document.querySelector<HTMLElement>(tab)!.click()
  const painted = await paintTimeOf({ selector: `${tab}[aria-selected=true]` })
  const replies = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  // Both times are on the page's own clock, so they can be subtracted. Each step has to send a
  // request of its own: without a reply in the list, this throws.
  return painted - replies.find(({ name }) => name.includes('/record/detail/'))!.responseEnd
}
