/*
 * Measures how fast the longest graded essay opens from the list, on the first tap and on a
 * repeated one, and how fast the way back is. In the first run it also scrolls through the essay
 * and counts the frames dropped.
 */
import { essays } from '@service/areas/essays/records'
import { localTime } from '@service/core/clock'
import { allBatches } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import { launchAndTap, timeBack, timeTap } from './paintTimes'
import { waitForFiles } from './phone'
import { scrollThrough } from './scrolling'
import { tapTargets, type Section } from './section'

const row = { selector: 'article button', text: '点击查看' }
const comment = { selector: '.result', text: '老师总评' }

export const essay: Section = {
  description: 'the longest graded essay is tapped half a second after its row shows, and scrolled',
  runs: 5,
  async measure(phone, run) {
    const { page, server } = phone
    handInLongest(server)
    const { firstTap } = await launchAndTap(phone, row, row, comment)
    await waitForFiles(page)
    // One run has hundreds of frames.
    const dropped = run === 0 ? await scrollThrough(phone) : undefined
    // Goes back before the result is put together, because the repeated tap in there needs the
    // list on the screen again.
    const back = await timeBack(page)

    return {
      'first tap, ms': firstTap,
      'repeated tap, ms': await timeTap(phone, row, comment),
      'first back, ms': back,
      ...(dropped !== undefined && { 'frames dropped in it, %': dropped }),
    }
  },
  targets: tapTargets,
}

/** Its batch then stands open at the top of the list. */
function handInLongest({ state }: LocalServer) {
  // Only graded essays whose batch still exists count, and at least one must be left.
  const [longest] = essays(state)
    .filter(({ batchId, correctResult }) => allBatches(state).has(batchId) && correctResult)
    .sort((a, b) => b.writing!.text.length - a.writing!.text.length)
  // The present time makes this batch the newest, and each run sets it again.
  allBatches(state).get(longest.batchId)!.createTime = localTime(Date.now())
}
