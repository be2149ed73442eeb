/*
 * Cuts the reply to a request that must not be repeated, and checks that the app warns the teacher
 * and that the server did the work once. After the warning, each test first looks at the page
 * where she would look, and then at the server's state.
 */
import { expect, it } from 'vitest'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { allHomework } from '@service/school/homework/homework'
import { usedGradings } from '@service/school/quota'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('publishes once, although the reply gets lost: the teacher finds it in her list', async () => {
  const { page, server, tap, see, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  allowErrors(/scanHomework\/create/)
  await tap('发布')
  await tap('扫码作业')
  await page.getByRole('checkbox', { name: sampleClasses(server).sunflowers.name }).click()
  await page.getByRole('textbox', { name: '请输入作业名称' }).fill('朗读第五课')
  // Covers a single request, so a repeated one would get through and show up as a second homework.
  server.faults.add({ path: '/scanHomework/create', kind: 'cut', times: 1 })
  await tap('发布作业')
  await see('可能已经发布成功，请先到作业列表查看，以免重复发布')
  await tap('知道啦')
  await page.goBack()
  await page.getByRole('article').filter({ hasText: '朗读第五课' }).waitFor()
  expect(allHomework(server.state).filter(({ name }) => name === '朗读第五课')).toHaveLength(1)
})

it('regrades once, although the reply gets lost: the class shows what is being graded', async () => {
  const { page, server, tap, type, see, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  allowErrors(/reCorrectZwAll/)
  const { open } = sampleEssayHomework(server)
  // Adds up the counts of all entries at each call, so only the difference between two calls
  // matters.
  const used = () =>
    usedGradings(server.state)
      .all()
      .reduce((sum, { count }) => sum + count, 0)
  await type('搜索作业名称', open.name)
  await page.getByRole('article').filter({ hasText: open.name }).first().click()
  await see('全部(42)')
  const before = used()
  // Holds the grading back until grade() is called. Without this it could be finished before the
  // page is searched for 批改中.
  const grade = server.clock.holdJobs()
  await tap('一键重批')
  server.faults.add({ path: '/reCorrectZwAll', kind: 'cut', times: 1 })
  await tap('确认重批')
  await tap('确定')
  await see('可能已经提交批改，请先查看批改状态，以免重复占用今日批改次数')
  await tap('知道啦')
  await page.locator('.class-overview').getByText('批改中').first().waitFor()
  // Regrading once uses two gradings here; submitting it again would add to that.
  expect(used()).toBe(before + 2)
  // Nobody is ticked any more.
  expect(await page.getByRole('button', { name: '确认重批' }).isDisabled()).toBe(true)
  grade()
})
