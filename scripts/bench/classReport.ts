/*
 * Fills a class with graded work, opens its report and measures the longest pause of the page in
 * each of five steps. `gradeAll` prepares the records directly on the server, before the page is
 * loaded. The steps then build on one another, each starting from the screen the last one left,
 * and the target judges the worst of them.
 */
import { smartGrader, smartWorks } from '@service/areas/smartHomework/records'
import { gradeQuestions } from '@service/areas/smartHomework/questions'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { pupils, pupilsOf } from '@service/school/classes'
import { forHomework, worksIn } from '@service/school/works/works'
import type { LocalServer } from '@service/server'
import { watchPauses } from './pauses'
import { waitForFiles } from './phone'
import { scrollToEnd } from './scrolling'
import type { Section } from './section'

/**
 * `gradeAll` divides the second number by 10, so it should stay a multiple of ten.
 */
const [pupilCount, questionCount] = [60, 40]

export const classReport: Section = {
  description: `the report of ${pupilCount} pupils with ${questionCount} questions is opened and read`,
  runs: 3,
  async measure(phone) {
    const { page, server } = phone
    const homeworkId = gradeAll(server)
    await page.goto(`${server.url}/pages/homework/smart/detail/index?homeworkId=${homeworkId}`)
    await page.getByText(`全部(${pupilCount})`).waitFor()
    await waitForFiles(page)

    // Watching starts before the action and goes on for a second after it, so that work which the
    // action sets off later is caught as well.
    const pause = async (action: () => Promise<unknown>) => {
      const longest = await watchPauses(page)
      await action()
      await page.waitForTimeout(1000)
      return longest()
    }
    // The properties are evaluated from top to bottom, so their order is the order of the steps
    // and can't be changed freely.
    return {
      'pause while it opens, ms': await pause(async () => {
        await page.getByRole('button', { name: '学情分析报告' }).click()
        await page.getByText('学生成绩').waitFor()
      }),
      'pause while sorted, ms': await pause(() =>
        page.getByRole('button', { name: '分数' }).click(),
      ),
      'pause while the tab changes, ms': await pause(() =>
        page.getByRole('tab', { name: '逐题分析' }).click(),
      ),
      'pause while an option opens, ms': await pause(() =>
        page
          .getByRole('button', { name: /^B 选择人数/ })
          .first()
          .click(),
      ),
      'pause while scrolled, ms': await pause(async () => {
        await page.getByRole('button', { name: '关闭' }).click()
        // While the dialog is open it lies over the report, so scrolling waits until it has gone.
        await page.getByRole('dialog').waitFor({ state: 'hidden' })
        await scrollToEnd(phone)
      }),
    }
  },
  targets: [
    { label: 'longest pause, ms', value: (ms) => Math.max(...Object.values(ms)), atMost: 100 },
  ],
}

/** The whole class has handed in a long exercise. */
function gradeAll(server: LocalServer): string {
  const { state, clock } = server
  const { open: homework } = sampleSmartHomework(server)
  const { classId } = homework
  // Fills the class up to 60: one of 42 would gain 学生43 to 学生60. In later runs on the same server
  // it is full already and nobody is added. A larger class would stay as it is, and the wait for
  // 全部(60) would fail.
  for (let count = pupilsOf(state, classId).length; count < pupilCount; count += 1) {
    pupils(state).add({ classId, name: `学生${count + 1}`, studentNo: String(count + 1) })
  }
  // The old works are deleted so that no pupil has two, but the first still serves as the pattern
  // for the new ones. Its fields are copied, then those of `forHomework` replace what belongs to
  // the pupil.
  const handedIn = worksIn(state, smartWorks, { homeworkId: homework.id })
  for (const { id } of handedIn) smartWorks(state).delete(id)
  for (const [position, pupil] of pupilsOf(state, classId).entries()) {
    const work = smartWorks(state).add({
      ...handedIn[0],
      ...forHomework(clock, homework, pupil),
    })
    smartGrader.grade(work, position)
    // Makes 40 / 10 = 4 blocks, starting from the pupil's position: the pupil at 5 gets blocks 5,
    // 6, 7 and 8, so neighbours overlap without being equal.
    const blocks = Array.from({ length: questionCount / 10 }, (_, block) =>
      gradeQuestions(position + block),
    )
    // Numbers the questions through from 1, across the borders of the blocks.
    work.questions = blocks.flat().map((question, index) => ({ ...question, number: index + 1 }))
  }
  return homework.id
}
