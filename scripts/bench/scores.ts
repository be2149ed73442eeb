/*
 * Measures the longest time from a key press to the next frame while scores are typed into a large
 * table. A sheet with nine subjects and 200 pupils is added on the server, then opened and put
 * into editing. Key presses are watched only after the files have arrived, so that loading doesn't
 * slow them. One score is typed into each subject's field, and the slowest key of all counts.
 */
import type { Page } from 'playwright-core'
import { scoreRecords, scoreSheets } from '@service/areas/scoreSheets/sheets'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import type { LocalServer } from '@service/server'
import { waitForFiles } from './phone'
import type { Section } from './section'

const size = 200
const subjects = ['语文', '数学', '英语', '物理', '化学', '生物', '历史', '政治', '地理']

export const scores: Section = {
  description: `scores are typed into a table of ${size} pupils and nine subjects`,
  runs: 3,
  async measure({ page, server }) {
    const id = addLongSheet(server)
    await page.goto(`${server.url}/pages/private-score/createWizard/index?sheetId=${id}`)
    await page.getByRole('button', { name: '编辑', exact: true }).nth(1).click()
    await waitForFiles(page)
    const longestKey = await watchKeys(page)
    for (const subject of subjects) {
      // Clears the old score and leaves the field focused, which the typing below relies on, as
      // the keyboard writes to whatever has the focus.
      await page.getByLabel(subject, { exact: true }).fill('')
      // Four keys for each of nine subjects make 36 presses, with 120 ms between them, more than
      // twice the 50 ms allowed for each.
      await page.keyboard.type('98.5', { delay: 120 })
    }
    return { 'longest from a key to its figure, ms': await longestKey() }
  },
  targets: [
    {
      label: 'each key, ms',
      value: (ms) => ms['longest from a key to its figure, ms'],
      atMost: 50,
    },
  ],
}

function addLongSheet(server: LocalServer): string {
  const { classId, creatorId, details } = sampleScoreSheets(server).midterm
  // The level of the sample's first subject serves for all nine, so the sample must have at least
  // one.
  const [{ scoreLevel }] = details.subjects
  // The details are spread into a new object, so the step and subjects of the sample sheet stay as
  // they were.
  const sheet = scoreSheets.add(server, {
    classId,
    creatorId,
    name: '期末考试',
    details: {
      ...details,
      step: 3,
      subjects: subjects.map((subject) => ({ subject, scoreLevel })),
    },
  })
  for (let count = 1; count <= size; count += 1) {
    // Every score starts as 60, so the table is full from the beginning and typing replaces a
    // figure.
    scoreRecords(server.state).add({
      sheetId: sheet.id,
      studentName: `学生${count}`,
      studentNo: String(count),
      items: subjects.map((subject) => ({ subject, score: 60, isAbsent: false, remark: '' })),
    })
  }
  return sheet.id
}

/** Returns how to read the longest time from a key press until the next frame was on the screen. */
async function watchKeys(page: Page) {
  // A handle keeps the reading function alive in the browser, where it shares `time` with the
  // observer. A plain evaluate could not hand a function back.
  const longest = await page.evaluateHandle(() => {
    let time = 0
    new PerformanceObserver((events) => {
      for (const { name, duration } of events.getEntries()) {
        // One key press causes several events, such as keyup and input: only keydown counts. If no
        // press is reported, the result stays 0.
        if (name === 'keydown') time = Math.max(time, duration)
      }
      // The browser reports no shorter ones, and rounds to 8 ms.
    }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit)
    return () => time
  })
  return async () => longest.evaluate((read) => read())
}
