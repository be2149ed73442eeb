/*
 * Checks the homework tab: searching within one kind, deleting a task and then scrolling to the
 * end, and opening the page with its publishing sheet. The tasks are created on the server after
 * the app has opened, so the list shows them only once the filter makes it ask again.
 */
import { expect, it } from 'vitest'
import { addCheckin } from '@service/areas/checkin/homework'
import { localDate } from '@service/core/clock'
import { allHomework } from '@service/school/homework/homework'
import { givenTo, sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('finds the tasks of a kind, deletes one, and reads on without a gap', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  // Day 0 becomes 第1天 and day 32 becomes 第33天, which is why runs[32] is the task deleted below.
  const runs = Array.from({ length: 33 }, (_, day) =>
    addCheckin(server, {
      ...givenTo(sampleClasses(server).sunflowers),
      name: `晨跑第${day + 1}天`,
      dates: [localDate(server.clock.now())],
    }),
  )
  const tasks = page.locator('main .place')
  await tap('筛选')
  await page.getByRole('tab', { name: '打卡', exact: true }).click()
  await type('搜索作业名称', '晨跑')
  const latest = page.getByRole('article').filter({ hasText: '晨跑第33天' })
  await latest.getByRole('button', { name: '更多操作' }).click()
  await tap('删除')
  await see('删除后本班级（向日葵中队-四年级2班）的打卡任务和记录将不可见')
  await tap('确定')
  await see('已删除')
  await latest.waitFor({ state: 'detached' })
  expect(allHomework(server.state).has(runs[32].id)).toBe(false)

  // Fewer than the 32 that remain, so there is still something to load. If the deletion moved the
  // next part of the list by one, a task would be skipped and the count would stop at 31.
  expect(await tasks.count()).toBeLessThan(32)
  const readOn = () => page.locator('main').evaluate((main) => main.scrollTo(0, main.scrollHeight))
  // Each poll scrolls to the end first and then counts, because one scroll may load only a part.
  await expect.poll(async () => (await readOn(), tasks.count())).toBe(32)
  await see('没有更多了')
  await see('晨跑第1天')

  // Closing the filter shows every kind again.
  await tap('筛选')
  await type('搜索作业名称', '爬山虎')
  await see('预习《爬山虎的脚》')
})

it('opens ready to publish where another page asks for it', async () => {
  const { page, tap, see, openTab, seeTab } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index?openPopup=1',
  })
  await see('发布作业')
  await tap('普通作业')
  await page.waitForURL(/homework\/common\/index/)
  await page.goBack()
  await seeTab('作业')
  // After a round through the tabs, the publishing sheet must still open by its button.
  for (const name of ['班级', '我的', '首页', '作业']) await openTab(name)
  await tap('发布')
  await see('常用发布')
})
