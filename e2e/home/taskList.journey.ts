/*
 * Checks the task list on the home page: filtering by type, opening and deleting a task, and
 * picking essays from several batches for an export. The first test prepares the homework on the
 * server before it filters, and reads the same collection afterwards; the second inspects the
 * request that the page sends.
 */
import { expect, it } from 'vitest'
import { addCheckin, checkins } from '@service/areas/checkin/homework'
import { localDate } from '@service/core/clock'
import { allHomework } from '@service/school/homework/homework'
import { givenTo, sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('finds a task among all the others, opens it and deletes it', async () => {
  const { page, server, tap, see, seeTab, currentPath } = await openApp({ teacher: sampleTeacher })
  const card = (title: string) => page.getByRole('article').filter({ hasText: title })
  const homework = allHomework(server.state)
  // The check-ins of the samples would also pass the filter; without them the count below must be
  // exactly 2.
  homework.deleteWhere(({ kind }) => kind === checkins.name)
  const [morning, evening] = ['每日晨读', '睡前故事'].map((name) =>
    addCheckin(server, {
      ...givenTo(sampleClasses(server).sunflowers),
      name,
      dates: [localDate(server.clock.now())],
    }),
  )

  await tap('筛选')
  await tap('全部类型')
  await tap('打卡任务')
  await tap('确定')
  await card(evening.name).waitFor()
  await expect.poll(() => page.getByRole('article').count()).toBe(2)

  await tap(morning.name)
  await page.waitForURL(/clock\/detail/)
  expect(currentPath()).toBe('/pages/homework/clock/detail/index')
  await page.goBack()
  await seeTab('首页')

  await card(morning.name).getByRole('button', { name: '更多操作' }).click()
  await tap('删除')
  await tap('确定')
  await see('已删除')
  await card(morning.name).waitFor({ state: 'detached' })
  // Both are checked, because deleting the wrong card or the whole kind would also remove a card
  // from the page.
  expect([homework.has(morning.id), homework.has(evening.id)]).toEqual([false, true])
})

it('exports essays that the teacher has picked from all batches', async () => {
  const { page, tap, see, currentPath } = await openApp({ teacher: sampleTeacher })
  await page.getByRole('button', { name: '批量导出', exact: true }).last().click()
  await tap('自定义选择导出')
  const graded = page.getByRole('dialog').getByRole('article').filter({ hasText: '批改完成' })
  for (const nth of [0, 1]) await graded.nth(nth).locator('footer').click()

  // The wait starts before the tap, since a request sent in between would be missed.
  const sent = page.waitForRequest(/export\/batch\/exec\/v2/)
  await tap('导出（2/100份）')
  const { duration, ids } = (await sent).postDataJSON()
  // The ids go through a set, so the same essay sent twice would count as 1 and fail.
  expect([duration, new Set(ids).size]).toEqual(['Custom', 2])
  await see('后台批量导出中')
  await tap('确定')
  await see('我的导出')
  expect(currentPath()).toBe('/pages/my/export/index')
})
