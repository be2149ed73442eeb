import { essays } from '@service/areas/essays/records'
import { localTime } from '@service/core/clock'
import { allBatches } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import type { Question } from './phone'
import { scrollThrough } from './scrolling'

/** The longest essay, with all that the service can say about one, opened from the home tab. */
export const essay: Question = {
  runs: 5,
  async measure(phone) {
    const { page, server } = phone
    handInLongest(server)
    await page.goto(server.url)
    const row = page.getByRole('button', { name: '点击查看', exact: true }).first()
    await row.waitFor()
    await page.waitForLoadState('networkidle')
    const opened = await row.evaluate(openEssay)
    await page.waitForLoadState('networkidle')

    return {
      'longest essay: tap to text, ms': Math.round(opened),
      'frames dropped in it, %': await scrollThrough(phone),
    }
  },
}

/** Its batch then stands open at the top of the list. */
function handInLongest({ state }: LocalServer) {
  const [longest] = essays(state)
    .filter(({ batchId, correctResult }) => allBatches(state).has(batchId) && correctResult)
    .sort((a, b) => b.writing!.text.length - a.writing!.text.length)
  allBatches(state).get(longest.batchId)!.createTime = localTime(Date.now())
}

/** Runs in the browser. Milliseconds from the tap until the teacher's comment is drawn. */
async function openEssay(button: HTMLElement | SVGElement) {
  const start = performance.now()
  button.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  const top = 'section.page:not(.covered)'
  while (!document.querySelector(top)?.textContent.includes('老师总评')) {
    await new Promise(requestAnimationFrame)
  }
  await new Promise(requestAnimationFrame)
  return performance.now() - start
}
