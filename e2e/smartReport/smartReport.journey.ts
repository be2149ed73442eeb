/*
 * Corrects one pupil's score and follows it into the report and two spreadsheets. The report keeps
 * the old score until it is refreshed, so it is looked at before the correction, after it and
 * after each attempt to refresh. At the end, a count in the analysis by question is compared with
 * the list behind it.
 */
import { expect, it } from 'vitest'
import { smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable } from '@e2e/support/openedTable'

it('finds a corrected score in the refreshed report and in both spreadsheets', async () => {
  const { page, server, tap, type, see } = await openApp({ teacher: sampleTeacher })
  const { id: homeworkId } = sampleSmartHomework(server).open
  const [, , work] = worksIn(server.state, smartWorks, { homeworkId })
  // Loads the page anew on each call, so a score can't reach the next page through memory alone.
  const open = (name: string, query = '') =>
    page.goto(`${server.url}/pages/homework/smart/${name}/index?homeworkId=${homeworkId}${query}`)
  const row = page.getByRole('row').filter({ hasText: work.name })

  await open('analysisReport')
  await see('已更新')
  expect(await page.getByRole('button', { name: '已是最新' }).isDisabled()).toBe(true)
  await expect.poll(() => row.textContent()).toContain('90')

  await open('correctResult', `&answerId=${work.id}`)
  await tap('编辑分数')
  await type('分数', '96.5')
  await tap('确定')
  await see('保存成功')

  await open('detail')
  await tap('学情分析报告')
  await see('待更新')
  // The notice above has to be seen first: on a page that is still loading, a missing 96.5 would
  // prove nothing.
  expect(await row.textContent()).not.toContain('96.5')
  // The new report is made, but doesn't arrive: it must not be announced.
  const path = /aggregation\/homework\/\d+$/
  // Hits one request only, so the second tap succeeds. After the refusal the report must still be
  // marked as outdated.
  server.faults.add({ path, kind: 'refuse', msg: '系统繁忙', times: 1 })
  await tap('更新报告')
  await see('系统繁忙')
  await see('待更新')
  await tap('更新报告')
  await see('报告已更新')
  await expect.poll(() => row.textContent()).toContain('96.5')

  await tap('导出')
  // The export choices stay open through both rounds and are closed only afterwards.
  for (const [action, fileName] of [
    ['导出班级成绩', /_学生成绩\.xlsx$/],
    ['导出成绩明细', /_AI批改作业批改结果\.xlsx$/],
  ] as const) {
    await page.getByRole('button', { name: action }).click()
    const [head, ...rows] = await readOpenedTable(page, fileName)
    const result = rows.find(([name]) => name === work.name)!
    // Strict comparison with a number: a cell that holds the text 96.5 would fail. The column is
    // found by its heading, as the two files may differ in layout.
    expect(result[head.indexOf('分数')]).toBe(96.5)
  }
  await tap('取消')

  await page.getByRole('tab', { name: '逐题分析' }).click()
  const option = page.getByRole('button', { name: /^B 选择人数/ }).first()
  const count = /选择人数 (\d+)/.exec((await option.textContent())!)![1]
  await option.click()
  const pupils = page.getByRole('dialog', { name: '第1题 · B选项' }).getByRole('row')
  // The heading row counts as well, so an option chosen by 5 pupils must list 6 rows.
  await expect.poll(() => pupils.count()).toBe(1 + Number(count))
})
