/*
 * Follows one sample homework through the class overview: searching, approving, grading again,
 * deleting and starting the second draft. It relies on a class of 42 in which the first two pupils
 * have handed in and the third has not. The steps build on each other, since deleting the second
 * pupil's essay leaves the 1 of 42 that the list shows at the end.
 */
import { expect, it } from 'vitest'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { essays } from '@service/areas/essays/records'
import { pupilsOf, type Pupil } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

it('follows the essays of a class from the first draft to the second', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  const { open } = sampleEssayHomework(server)
  const [first, second, absent] = pupilsOf(server.state, open.classId)
  const cell = ({ name }: Pupil) =>
    page.locator('.class-overview .pupil-cell', { hasText: name }).filter({ visible: true })
  const choose = ({ name }: Pupil) =>
    page.getByRole('dialog').getByRole('checkbox', { name }).filter({ visible: true }).click()
  const tab = (name: string) => page.getByRole('tab', { name }).click()
  const card = page.getByRole('article').filter({ hasText: open.name })
  await type('搜索作业名称', open.name)
  await card.filter({ hasText: /2\s*\/42/ }).click()

  await see('全部(42)')
  await tab('已上传')
  await see('已上传(2)')
  await type('支持输入学生姓名或学号搜索', second.name)
  await see('已上传(1)')
  await tap('清空')
  await tab('显示成绩')
  await cell(second).getByRole('img', { name: /\d分/ }).waitFor()

  await tap('标记审核')
  // The click takes the second pupil out of the selection, which is why the first ends up Checked
  // and the second stays Corrected.
  await choose(second)
  await tap('确定审核')
  await see('审核成功')
  await cell(first).getByRole('img', { name: '已审核' }).waitFor()
  expect(
    worksIn(server.state, essays, { homeworkId: open.id }).map(({ status }) => status),
  ).toEqual(['Checked', 'Corrected'])

  // Holding the jobs keeps the new grading unfinished long enough to see 批改中; grade() then lets it
  // run.
  const grade = server.clock.holdJobs()
  await tap('一键重批')
  await choose(second)
  await tap('确认重批')
  await tap('确定')
  await cell(first).getByText('批改中').waitFor()
  grade()
  await cell(first).getByRole('img', { name: /\d分/ }).waitFor()

  const finger = await fingerOn(page)
  // The finger stays down until the menu has been used, and is lifted off by cancel.
  await finger.press(cell(second))
  await tap('删除')
  await finger.cancel()
  await tap('确定')
  await see('已上传(1)')

  await tap('提交二稿')
  await tap('开始提交')
  await page.getByRole('tab', { name: '修改稿', selected: true }).waitFor()
  await see('全部(42)')
  await cell(absent).click()
  // Without a first draft a pupil can't hand in a second, while the first pupil gets through to
  // the upload page.
  await see('请先提交原稿')
  await cell(first).click()
  await page.waitForURL(/homework\/upload\/index/)
  await page.goBack()
  await tab('原稿')
  await cell(first).getByRole('img', { name: /\d分/ }).waitFor()
  await tap('返回')
  await card.filter({ hasText: /1\s*\/42/ }).waitFor()
  await see(`${open.name}-二稿`)
})
