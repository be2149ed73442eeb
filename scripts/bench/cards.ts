/*
 * Measures how quickly the page takes answer cards held before the camera, and how long it stalls
 * meanwhile. The sheets are drawn beforehand, then shown one by one with an empty table between
 * them, and the page's own messages tell when to go on.
 */
import { setTimeout as delay } from 'node:timers/promises'
import { emptyFrame, paperFrame } from '@e2e/support/filmCamera'
import { sampleSheetExams } from '@service/areas/answerCards/samples'
import { drawSheet, sampleAnswers } from '@service/areas/answerCards/testCards'
import { pupilsOf } from '@service/school/classes'
import { watchPauses } from './pauses'
import { waitForFiles } from './phone'
import type { Section } from './section'

const count = 3

export const cards: Section = {
  description: `${count} answer cards are laid in front of the camera, which takes them by itself`,
  usesCamera: true,
  // The longest of some dozen looks may be a pause of this machine.
  runs: 3,
  async measure({ page, server, camera }) {
    const { unitTest } = sampleSheetExams(server)
    // Takes the pupils at positions 10, 11 and 12. The class needs at least 13, as the mean below
    // divides by `count`.
    const pupils = pupilsOf(server.state, unitTest.classIds[0]).slice(10, 10 + count)
    const sheets = await Promise.all(
      pupils.map((pupil) => drawSheet(unitTest, pupil, sampleAnswers(unitTest, pupil))),
    )
    await page.goto(`${server.url}/pages/agent/answer-sheet/index?id=${unitTest.id}`)
    await page.getByRole('tab', { name: '自动连拍' }).click()
    await page.getByRole('button', { name: '开始自动连拍' }).click()
    await page.getByText('放好答题卡').waitFor()
    await waitForFiles(page)

    const longestPause = await watchPauses(page)
    let took = 0
    for (const [index, sheet] of sheets.entries()) {
      const start = Date.now()
      // The camera exists because `usesCamera` is set.
      await camera!.show(await paperFrame(sheet, { size: 0.8 }))
      await page.getByText('已拍到').waitFor()
      // The clock stops at 已拍到; waiting for the name, which shows that the right pupil was
      // recognised, is not counted.
      took += Date.now() - start
      await page.getByText(pupils[index].name).waitFor()
      // The card must be gone and the prompt back before the next one, or the old 已拍到 could end
      // its wait at once.
      await camera!.show(emptyFrame())
      await page.getByText('放好答题卡').waitFor()
    }
    // Leaves time for pauses that follow the last card.
    await delay(1000)
    return {
      'card taken after, ms': Math.round(took / count),
      'longest pause, ms': await longestPause(),
    }
  },
  targets: [
    // Shorter ones aren't reported, and count as 0.
    { label: 'longest pause, ms', value: (ms) => ms['longest pause, ms'], atMost: 50 },
  ],
}
