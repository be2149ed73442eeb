/*
 * Plays both sides of an ordinary homework: pupils hand in directly through the service while the
 * teacher works in the app. She reminds the missing pupils, deletes one work, comments by text and
 * voice, removes that comment and finally comments on everyone at once. The helpers read the
 * service's records afresh on each call, so expected numbers follow the steps instead of being
 * fixed.
 */
import { expect, it } from 'vitest'
import { handIn } from '@service/areas/commonHomework/handIns'
import { commonWorks, workComments } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it('sees pupils hand in, reminds the rest, deletes a work, and comments on one and on many', async () => {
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
  // Both works are handed in before the missing tab is opened, so its count already leaves these
  // two pupils out.
  handIn(server, open, first, { content: '我讲的是“守株待兔”。', files: [] })
  handIn(server, open, second, { content: '我发错了作业。', files: [] })
  await chooseTab(/^未提交/)
  await see(`未提交 (${missing().length})`)
  await tap('一键提醒未提交')
  await see('已提醒')
  // The clipboard is needed here to copy and read the list, the microphone further down for the
  // voice comment.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write', 'microphone'])
  await tap('复制名单')
  await see('名单已复制')
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  // The names stand on the fourth line of the copied text, joined in the order of the class.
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
  // The first tap chose the menu entry; this one confirms it in the dialog.
  await tap('删除')
  await work.waitFor({ state: 'detached' })
  expect(missing()).toContainEqual(second)

  // She comments on one by voice, deletes that, and comments on all at once.
  const waiting = () => works().filter(({ status }) => status === 'Submitted')
  // Taken before the first comment, so it includes the first pupil's work: it falls by one after
  // the comment and is back at this value once the comment is deleted.
  const count = waiting().length
  const firstWork = page.locator('.submission', { hasText: first.name })
  await type('搜索学生姓名', first.name)
  await tap('搜索')
  await firstWork.getByRole('button', { name: '点评', exact: true }).click()
  await type('评语', '声音真好听！')
  // Keeps the recording's upload pending, so that submitting too early is turned down with a
  // message.
  const release = server.faults.hold(/^\/storage\/$/)
  await tap('语音点评')
  await tap('开始录音')
  await see('00:01')
  await tap('完成')
  await tap('提交')
  await see('语音上传中，请稍后再提交')
  release()
  await see('录音已添加')
  // One refusal is enough: the second tap sends the comment again without anything being entered
  // anew, so the sheet must keep text and recording after a failure.
  server.faults.add({ path: /record\/comment/, kind: 'refuse', times: 1 })
  await tap('提交')
  await see('系统繁忙')
  await tap('提交')
  await see('点评已提交')
  expect(workComments(server.state).all().at(-1)).toMatchObject({
    content: '声音真好听！',
    attachFiles: [{ type: 'AUDIO' }],
  })
  expect(waiting()).toHaveLength(count - 1)

  await chooseTab(/^已点评/)
  await firstWork.getByRole('button', { name: '删除点评' }).click()
  await tap('删除')
  await see('删除成功')
  await chooseTab(new RegExp(`^待点评 ${count}`))
  await firstWork.waitFor()
  // The search for the first pupil is still active, and has to be cleared so that the batch covers
  // the whole count.
  await tap('清空')
  await tap('批量点评')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await tap('下一步')
  await tap('快捷点评')
  await tap('书写工整，继续保持！')
  await tap(`确认点评 ${count} 人`)
  await see(`已点评${count}人`)
  await see('暂无待点评作业列表')
  expect(waiting()).toEqual([])

  await tap('返回')
  // The card has to show the number after the deletion, not the one from when the list was first
  // opened.
  await card.getByText(String(works().length), { exact: true }).waitFor()
})
