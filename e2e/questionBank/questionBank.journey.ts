/*
 * Drives two journeys through the app and checks how they end in the server's state: an own
 * question is written and deleted, and an essay is made a model essay and cancelled again. Each
 * journey opens its own app, and reads the records after the page has shown the result.
 */
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { questionsOf } from '@service/areas/questions/records'
import { sampleAccounts, sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it("finds a textbook's question, grades essays against it, writes an own one and deletes it", async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/question/index',
  })
  await type('搜索作文题目', '动物园')
  await tap('搜索')
  await tap('小小“动物园”')
  await tap('前往批改')
  await see('小小“动物园”')
  await page.waitForURL(/zw\/upload\/index\?questionId=\d+&type=1&zwType=Chinese$/)
  await page.goBack()

  await tap('创建自定义')
  await type('作文名称', '雨后的操场')
  await type('作文题目', '写一写雨停以后的操场。')
  await type('批改标准', '写出声音和气味')
  await tap('保存')
  // The bank goes to the teacher's own questions.
  await tap('雨后的操场')
  await tap('删除')
  await tap('确定')
  // The list is redrawn after the deletion, so the button has to go first. The question seen next
  // shows that the list itself is still filled, which an empty page would not.
  await page.getByRole('button', { name: '雨后的操场' }).waitFor({ state: 'detached' })
  await see('My Weekend')
  const names = questionsOf({ state: server.state, ...sampleAccounts(server) }).map(
    ({ name }) => name,
  )
  expect(names).not.toContain('雨后的操场')
})

it('shows an essay among the model essays of its homework until it is cancelled', async () => {
  const { page, server, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/my/index',
  })
  const { id: homeworkId } = sampleEssayHomework(server).closed
  // The last assertion reads isModel from this same object, so it relies on the server changing
  // the record in place.
  const [essay] = worksIn(server.state, essays, { homeworkId })
  await page.goto(`${server.url}/pages/zw/index?id=${essay.id}`)
  await tap('选为范文')
  await tap('确定')
  await see('已选为范文')

  await page.goto(`${server.url}/pages/homework/model/index?homeworkId=${homeworkId}`)
  await see(essay.name)
  await tap('导出范文')
  await see('后台批量导出中')
  await page.goBack()
  await tap('取消范文')
  await tap('确定')
  await see('暂无范文，可前往学生作文详情页，点击右下角选为范文')
  expect(essay.isModel).toBe(false)
})
