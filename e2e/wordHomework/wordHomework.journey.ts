/*
 * Opens a homework from its card, deletes one sheet and follows the new count through the tabs,
 * the report and back to the card. Expected scores are computed from the service's records, not
 * written down here.
 */
import { expect, it } from 'vitest'
import { wordWorks } from '@service/areas/words/records'
import { sampleWordHomework } from '@service/areas/words/samples'
import { resultOf } from '@service/areas/words/verdicts'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it('opens a word homework from its card, deletes a sheet and reads the report', async () => {
  const { page, server, tap, see, openTab } = await openApp({ teacher: sampleTeacher })
  const { open } = sampleWordHomework(server)
  // A function, so that it reads the records anew after the deletion.
  const sheets = () => worksIn(server.state, wordWorks, { homeworkId: open.id })
  await openTab('作业')
  await page.getByText(open.name).filter({ visible: true }).first().click()
  await see('全部(42)')
  await tap('查看题目')
  await see('1.海浪')
  await tap('关闭')

  await page.getByRole('tab', { name: '已上传' }).click()
  await see('已上传(12)')
  await tap('显示分数')
  const [first] = sheets()
  await page
    .getByRole('img', { name: `${resultOf(first).score}分` })
    .first()
    .waitFor()
  // Holding the button for 800 ms is a long press, which offers the deletion; a short tap doesn't
  // do here.
  await page.getByRole('button', { name: first.name }).click({ delay: 800 })
  await tap('删除')
  await tap('确定')
  await see('已上传(11)')
  expect(sheets()).toHaveLength(11)

  await tap('学情分析报告')
  await see('11份已批改')
  // 42 pupils less the 11 sheets that are left.
  await see('共 31 人未提交作业')
  const scores = sheets().map((sheet) => resultOf(sheet).score)
  // `nth` counts from 0: four other rows with a percentage stand above the first pupil's.
  const firstRow = page.getByRole('row').filter({ hasText: '%' }).nth(4)
  // The second tap turns the order round, so that the lowest score comes first.
  await page.getByRole('button', { name: '得分' }).click()
  await page.getByRole('button', { name: '得分' }).click()
  await expect.poll(() => firstRow.textContent()).toContain(String(Math.min(...scores)))
  await page.goBack()
  await page.goBack()
  // The card has heard of the deletion.
  await page
    .getByText(/11\s*\/\s*42/)
    .filter({ visible: true })
    .first()
    .waitFor()
})
