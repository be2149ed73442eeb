/*
 * Publishes one essay to two classes through the app, then compares the server's homework records
 * and the visible cards with what was chosen. The creation request is held while the button is
 * tapped twice, so the second tap lands before the first has an answer.
 */
import { expect, it } from 'vitest'
import { allHomework } from '@service/school/homework/homework'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('gives two classes an essay homework once, however often the button is tapped', async () => {
  const { page, server, tap, type, see, openTab } = await openApp({ teacher: sampleTeacher })
  const before = allHomework(server.state).size
  await tap('创建')
  await tap('布置作文')
  await type('请输入作文名称(不会对批改有影响)', '难忘的周末')
  await tap('创建作业')
  await see('请选择班级')
  for (const name of ['向日葵中队-四年级2班', '小白杨中队-四年级5班']) {
    await page.getByRole('checkbox', { name }).click()
  }
  const answer = server.faults.hold(/createV2$/)
  const create = page.getByRole('button', { name: '创建作业' })
  await create.dblclick()
  answer()
  await page.getByRole('button', { name: '我已了解，前往作业详情' }).waitFor()
  // One record is made per class, so two ticked classes give before + 2; a second accepted request
  // would go beyond that.
  expect(allHomework(server.state).size).toBe(before + 2)

  // Closed without going on, the page has nothing left to create.
  await page.goBack()
  await tap('前往作业详情')
  await page.waitForURL(/homework\/detail\/index\?homeworkId=\d+&zwType=Chinese&classId=/)
  await page.goBack()
  const created = page.getByRole('article').filter({ hasText: '难忘的周末', visible: true })
  await expect.poll(() => created.count()).toBe(2)
  await openTab('作业')
  await expect.poll(() => created.count()).toBe(2)
})
