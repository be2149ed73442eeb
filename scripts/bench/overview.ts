/*
 * Measures the longest time for which the page of a homework doesn't answer, first while it only
 * polls, then while the essays of the class are graded. The class is filled and its essays are
 * handed in on the server before the page opens. Each of the two phases has its own pause watcher,
 * started just before the phase and read right after it, so that loading the page counts for
 * neither. The longer pause is held against the target.
 */
import { gradeEssay } from '@service/areas/essays/grading'
import { standardOfHomework } from '@service/areas/essays/intake'
import { essays, newEssay } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { pupils, pupilsOf } from '@service/school/classes'
import type { LocalServer } from '@service/server'
import { forHomework, worksIn } from '@service/school/works/works'
import { watchPauses } from './pauses'
import { waitForFiles } from './phone'
import type { Section } from './section'

const size = 60
/** Three rounds of requests. */
const pollingTime = 10_000

export const overview: Section = {
  description: `the essays of ${size} pupils are being graded while their page is open`,
  runs: 3,
  async measure({ page, server }) {
    const { homework, works } = handInAll(server)
    const query = `homeworkId=${homework.id}&zwType=Chinese&classId=${homework.classId}`
    await page.goto(`${server.url}/pages/homework/detail/index?${query}`)
    await page.getByText(`全部(${size})`).waitFor()
    await waitForFiles(page)

    const longestPolling = await watchPauses(page)
    await page.waitForTimeout(pollingTime)
    const polling = await longestPolling()

    const longestGrading = await watchPauses(page)
    const standard = standardOfHomework(server.state, homework)
    // The place in the class goes along as the last argument, so it differs from essay to essay.
    works.forEach((essay, index) => gradeEssay(server.state, essay, standard, index))
    // The locator is looked up anew each time, so the first match is gone only when no essay on
    // the page shows this text any more.
    await page.getByText('批改中').first().waitFor({ state: 'detached' })
    const grading = await longestGrading()

    return {
      'longest pause while polling, ms': polling,
      'longest pause while graded, ms': grading,
    }
  },
  targets: [
    {
      label: 'longest pause, ms',
      value: (ms) =>
        Math.max(ms['longest pause while polling, ms'], ms['longest pause while graded, ms']),
      atMost: 50,
    },
  ],
}

/** Nobody grades these essays yet. */
function handInAll(server: LocalServer) {
  const { state, clock } = server
  const { open: homework } = sampleEssayHomework(server)
  const { classId } = homework
  // Tops the class up to 60 pupils, numbered on from those it has: with 3 in it, the first new one
  // is 学生4. It must not start with more than 60, or the count that the page is awaited with would
  // not match.
  for (let count = pupilsOf(state, classId).length; count < size; count += 1) {
    pupils(state).add({ classId, name: `学生${count + 1}`, studentNo: String(count + 1) })
  }
  // The sample's own essays go first, so that each pupil ends up with exactly one, ungraded.
  for (const essay of worksIn(state, essays, { homeworkId: homework.id })) {
    essays(state).delete(essay.id)
  }
  const works = pupilsOf(state, classId).map((pupil) =>
    essays(state).add(newEssay(forHomework(clock, homework, pupil), 'Chinese', [])),
  )
  return { homework, works }
}
