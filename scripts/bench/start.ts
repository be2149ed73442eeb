/*
 * Launches the app with a first tap on a tile, goes back, then taps the same tile and goes back
 * again, so that first times can be set against repeated ones. The targets find their figures by
 * label: `tapTargets` needs the tap and back labels exactly as they stand here.
 */
import { launchAndTap, timeBack, timeTap } from './paintTimes'
import { waitForFiles } from './phone'
import { tapTargets, type Section } from './section'

const firstWork = { selector: '.home-page article' }
const tile = { selector: '.tiles button', text: '作文批改' }
const uploadPage = { selector: 'button', text: '添加下一份作文' }

export const start: Section = {
  description:
    'the app is opened, and the tile "作文批改" tapped half a second after the list shows',
  runs: 7,
  async measure(phone) {
    const { page } = phone
    const { homePainted, cuePainted, firstTap } = await launchAndTap(
      phone,
      firstWork,
      tile,
      uploadPage,
    )
    await waitForFiles(page)
    const back = await timeBack(page)
    const repeatedTap = await timeTap(phone, tile, uploadPage)
    await waitForFiles(page)

    // The second back is timed last, from the page that the repeated tap opened.
    return {
      'first paint, ms': await page.evaluate(
        () => performance.getEntriesByName('first-contentful-paint')[0].startTime,
      ),
      'ready to use, ms': homePainted,
      'first work on the home tab, ms': cuePainted,
      'first tap, ms': firstTap,
      'repeated tap, ms': repeatedTap,
      'first back, ms': back,
      'repeated back, ms': await timeBack(page),
    }
  },
  targets: [
    {
      label: 'first work / first paint',
      // A first paint at 1000 ms and work at 1150 ms give 1.15, which meets the target.
      value: (ms) => ms['first work on the home tab, ms'] / ms['first paint, ms'],
      atMost: 1.2,
    },
    ...tapTargets,
  ],
}
