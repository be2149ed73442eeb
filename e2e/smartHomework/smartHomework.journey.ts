/*
 * Takes a teacher through the review of one homework, from checking and regrading to the
 * spreadsheet of results. `choose` picks a pupil in a dialog and `cell` finds the same pupil in
 * the overview, where each change must show. The outcome is also read from the server's works.
 */
import { expect, it } from 'vitest'
import { smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable } from '@e2e/support/openedTable'

it('reviews the class, has a work graded again, marks it excellent and opens the results', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  const { open } = sampleSmartHomework(server)
  // The service is expected to change these very objects: the test reads their new status below
  // without looking them up again.
  const [first, second] = worksIn(server.state, smartWorks, { homeworkId: open.id })
  const cell = ({ name }: { name: string }) =>
    page.locator('.class-overview .pupil-cell', { hasText: name }).filter({ visible: true })
  const choose = ({ name }: { name: string }) =>
    page.getByRole('dialog').getByRole('checkbox', { name }).filter({ visible: true }).click()

  await type('搜索作业名称', open.name)
  await page.getByRole('article').filter({ hasText: open.name }).first().click()
  await see('全部(42)')
  await page.getByRole('tab', { name: '待上传' }).click()
  await see('待上传(33)')
  await page.getByRole('tab', { name: '显示成绩' }).click()
  await cell(second).getByRole('img', { name: /\d分/ }).waitFor()

  await tap('标记审核')
  await choose(first)
  await tap('确定审核')
  await cell(first).getByRole('img', { name: '已审核' }).waitFor()

  // Held before the request, as the work could otherwise be graded before the overview shows it in
  // progress.
  const grade = server.clock.holdJobs()
  await tap('一键重批')
  await choose(second)
  await tap('确认重批')
  await tap('确定')
  await cell(second).getByText('批改中').waitFor()
  grade()
  await cell(second).getByText('已批改').waitFor()

  // Cleared first, so that the true expected below can only come from the steps that follow.
  second.isExcellent = false
  await tap('批量优秀')
  await choose(second)
  await tap('确认设置')
  await tap('确定')
  await see('设置成功')
  expect([first.status, second.status, second.isExcellent]).toEqual(['Checked', 'Corrected', true])

  await tap('批量导出')
  await page.getByRole('button', { name: /^导出成绩Excel/ }).click()
  const results = await readOpenedTable(page, /_AI批改作业批改结果\.xlsx$/)
  // Row 0 holds the headings, so row 2 is the second work. The score column is found by its
  // heading and may move.
  expect(results[2][0]).toBe(second.name)
  expect(results[2][results[0].indexOf('分数')]).toBe(second.correctResult!.scoring_summary!.score)
})
