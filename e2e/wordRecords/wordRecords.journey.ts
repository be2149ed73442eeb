/*
 * Checks the correction records from two sides. The first test changes a verdict in an earlier
 * batch and looks for the effect in the frequent errors and in the exported table. The second
 * starts at the class statistics and expects the chosen class and homework to be carried over to
 * the records.
 */
import { expect, it } from 'vitest'
import { sampleFirstGeneration, sampleWordHomework } from '@service/areas/words/samples'
import { sampleTeacher } from '@service/school/samples'
import { timeToDraw } from '@service/testing'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable } from '@e2e/support/openedTable'

it(
  'finds a corrected verdict in the frequent errors and the spreadsheet of its batch',
  timeToDraw,
  async () => {
    const { page, server, tap, type, see } = await openApp({
      teacher: sampleTeacher,
      path: '/pages/zc/index',
    })
    const { batch, earlier } = sampleFirstGeneration(server)
    await type('输入题目名称', batch.details.questionName)
    await tap('搜索')
    // The search has to narrow the list to one question, or the next tap could meet several
    // buttons of the same name.
    await expect.poll(() => page.getByRole('heading', { level: 3 }).count()).toBe(1)
    await tap('批改记录')
    await see(batch.works[0].name)

    await tap('切换批次')
    await page.getByRole('button', { name: '选择批次' }).first().click()
    const [sheet] = earlier.works
    await see(sheet.name)

    // Verdict 1 stands for a right word: marking it wrong has to raise its error rate.
    const { word } = sheet.words.find(({ verdict }) => verdict === 1)!
    const errors = page.getByRole('list', { name: '高频错误' })
    // Takes the whole percentage from the word's line, such as 25 from '25%'. A word that isn't
    // among the frequent errors counts as 0, so the comparison also works when the correction
    // first brings it into the list.
    const rateOf = async () => {
      const lines = await errors.getByRole('listitem').allTextContents()
      return Number(/(\d+)%/.exec(lines.find((line) => line.includes(word)) ?? '')?.[1] ?? 0)
    }
    // Reading the lines doesn't wait for the list, and a list not yet there would give 0 as the
    // rate before.
    await errors.waitFor()
    const before = await rateOf()
    await page.getByRole('row', { name: sheet.name }).getByRole('button', { name: '查看' }).click()
    await page.getByRole('region').getByRole('button', { name: word }).click()
    await tap('错误')
    await tap('保存修改')
    await see('保存成功')
    await page.goBack()
    // Polled, as the page may still show the old rate just after the return.
    await expect.poll(rateOf).toBeGreaterThan(before)

    await tap('导出')
    await tap('导出成绩统计Excel')
    const rows = await readOpenedTable(page, '成绩统计结果.xlsx')
    // Counted after the correction, so the word marked wrong is no longer among the right ones.
    const right = sheet.words.filter(({ verdict }) => verdict === 1).length
    // Row 0 holds the titles; the first two columns are the pupil's name and the number of right
    // words.
    expect(rows[1].slice(0, 2)).toEqual([sheet.name, right])
  },
)

it('leads from the statistics of a class to the records of one homework', async () => {
  const { page, server, see, tap, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/index',
  })
  const { closed } = sampleWordHomework(server)
  await page.getByRole('tab', { name: '字词统计' }).click()
  await page.getByRole('tab', { name: '五年级1班' }).click()
  await page.getByRole('button', { name: closed.name }).click()
  // The filters have to show what was tapped in the statistics, the class checked and the homework
  // pressed.
  await page.getByRole('radio', { name: /五年级1班/, checked: true }).waitFor()
  await page.getByRole('button', { name: closed.name, pressed: true }).waitFor()
  // Records of a homework leave no place for the tab of free corrections.
  expect(await page.getByRole('tab', { name: '自由批改' }).count()).toBe(0)

  await page.getByRole('tab', { name: '优秀' }).click()
  await see('100分')
  await page.getByRole('button', { name: '查看', exact: true }).first().click()
  // The path changes some time after the tap, hence the poll.
  await expect.poll(currentPath).toBe('/pages/zc/result/indexV1')
  await tap('返回')
  await see('成绩列表')
})
