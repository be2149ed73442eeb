import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/seeds/default'
import { openApp } from '@e2e/support/harness'

it('finds a task among all the others, opens it and deletes it', async () => {
  const { page, server, tap, see, seeTab, place } = await openApp({ teacher: sampleTeacher })
  const card = (title: string) => page.getByRole('article').filter({ hasText: title })
  await tap('筛选')
  await tap('全部类型')
  await tap('打卡任务')
  await tap('确定')
  await card('每天一个好句子').waitFor()
  await expect.poll(() => page.getByRole('article').count()).toBe(3)

  await tap('21天晨读打卡')
  await page.waitForURL(/clock\/detail/)
  expect(place()).toBe('/pages/homework/clock/detail/index')
  await page.goBack()
  await seeTab('首页')

  await card('21天晨读打卡').getByRole('button', { name: '更多操作' }).click()
  await tap('删除')
  await tap('确定')
  await see('已删除')
  await card('21天晨读打卡').waitFor({ state: 'detached' })
  const titles = [...server.state.tasks.values()].map(({ item }) => item.checkinInfo?.title)
  expect(titles).not.toContain('21天晨读打卡')
  expect(titles).toContain('一周阅读打卡')
})

it('exports essays that the teacher has picked from all batches', async () => {
  const { page, tap, see, place } = await openApp({ teacher: sampleTeacher })
  await page.getByRole('button', { name: '批量导出', exact: true }).last().click()
  await tap('自定义选择导出')
  const graded = page.getByRole('checkbox').filter({ hasText: '批改完成' })
  for (const nth of [0, 1]) await graded.nth(nth).locator('footer').click()

  const sent = page.waitForRequest(/export\/batch\/exec\/v2/)
  await tap('导出（2/100份）')
  const { duration, ids } = (await sent).postDataJSON()
  expect([duration, new Set(ids).size]).toEqual(['Custom', 2])
  await see('后台批量导出中')
  await tap('确定')
  await see('我的导出')
  expect(place()).toBe('/pages/my/export/index')
})
