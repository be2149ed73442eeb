import { expect, it } from 'vitest'
import { handIn } from '@service/areas/commonHomework/handIns'
import { commonWorks } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it('sees pupils hand in, reminds the rest, copies their names and deletes a work', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  // Nobody hands in but those below.
  server.clock.holdJobs()
  const { open } = sampleCommonHomework(server)
  const works = () => worksIn(server.state, commonWorks, { homeworkId: open.id })
  const missing = () =>
    pupilsOf(server.state, open.classId).filter(
      ({ id }) => !works().some(({ pupilId }) => pupilId === id),
    )
  const chooseTab = (name: RegExp) => page.getByRole('tab', { name }).click()

  await type('搜索作业名称', open.name)
  const card = page.getByRole('article').filter({ hasText: open.name }).first()
  await card.click()
  await see(`已提交 (${works().length})`)

  const [first, second] = missing()
  handIn(server, open, first, { content: '我讲的是“守株待兔”。', files: [] })
  handIn(server, open, second, { content: '我发错了作业。', files: [] })
  await chooseTab(/^未提交/)
  await see(`未提交 (${missing().length})`)
  await tap('一键提醒未提交')
  await see('已提醒')
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await tap('复制名单')
  await see('名单已复制')
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  expect(copied.split('\n')[3]).toBe(
    missing()
      .map(({ name }) => name)
      .join('、'),
  )

  await chooseTab(/^已提交/)
  await type('搜索学生姓名', second.name)
  await tap('搜索')
  const work = page.locator('.submission', { hasText: '我发错了作业。' })
  await work.getByRole('button', { name: '更多' }).click()
  await tap('删除')
  await see(`确定删除${second.name}的提交记录吗`)
  await tap('删除')
  await work.waitFor({ state: 'detached' })
  expect(missing()).toContainEqual(second)

  await tap('返回')
  await card.getByText(String(works().length), { exact: true }).waitFor()
})
