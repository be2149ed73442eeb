/*
 * Tests the result page of a single work: moving between pupils by swipe or tab, editing feedback
 * and score, and marking a work as excellent. The edits are made on the second of two pupils, and
 * refused or late replies check that the page neither shows a change too early nor credits it to
 * the wrong pupil. Another test covers feedback that was typed but not saved.
 */
import { expect, it } from 'vitest'
import { smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

it('steps through the pupils, corrects a score and marks an excellent work', async () => {
  const { page, server, tap, type, see } = await openApp({ teacher: sampleTeacher })
  const { id: homeworkId } = sampleSmartHomework(server).open
  const [, first, second] = worksIn(server.state, smartWorks, { homeworkId })
  // Without `exact`, a part of the name would do, and 6.5分 would also find 96.5分.
  const score = (value: number) => page.getByRole('img', { name: `${value}分`, exact: true })
  const cell = (name: string) => page.locator('.pupil-cell', { hasText: name })
  await page.goto(`${server.url}/pages/homework/smart/detail/index?homeworkId=${homeworkId}`)
  await page.getByRole('tab', { name: '显示成绩' }).click()
  await cell(first.name).click()
  await page.getByRole('tab', { name: first.name, selected: true }).waitFor()

  const finger = await fingerOn(page)
  await finger.press(page.getByRole('heading', { name: '原图批改' }))
  // Mostly sideways with a slight drift down, which must still count as a swipe to the next pupil.
  await finger.moveBy(-120, 10)
  await finger.lift()
  await page.getByRole('tab', { name: second.name, selected: true }).waitFor()

  // A finger that moves within an editor doesn't leave the pupil.
  await tap('编辑点评')
  const feedback = page.getByPlaceholder('请输入总评内容')
  await feedback.fill('字迹工整')
  await finger.press(feedback)
  await finger.moveBy(-120, 10)
  await finger.lift()
  await tap('保存')
  await see('保存成功')
  await page.getByRole('tab', { name: second.name, selected: true }).waitFor()
  await see('字迹工整')

  await tap('编辑分数')
  // 96.55 ends up with one decimal, as 96.5.
  await type('分数', '96.55')
  server.faults.add({ path: 'updateScore', kind: 'refuse', msg: '请稍后再改', times: 1 })
  await tap('确定')
  await see('请稍后再改')
  // The old 90 must still show after the refusal. The second confirmation sends the score without
  // retyping, so the editor has to stay open with its text.
  await score(90).filter({ visible: true }).waitFor()
  await tap('确定')
  await see('保存成功')
  await score(96.5).filter({ visible: true }).waitFor()

  // The reply comes when the teacher is at the next pupil already.
  const answer = server.faults.hold('setExcellent')
  await tap('优秀作业')
  await page.getByRole('tab', { name: first.name }).click()
  await page.getByRole('tab', { name: first.name, selected: true }).waitFor()
  answer()
  await see(`${second.name}：已设为优秀作业`)
  // The first pupil's work is showing, and the late reply must not put its mark there.
  expect(await page.getByRole('img', { name: '优秀作业' }).count()).toBe(0)

  await page.goBack()
  // The overview must show the corrected score after going back, not the former 90.
  await cell(second.name).getByRole('img', { name: '96.5分' }).waitFor()
  await tap('优秀作业')
  const card = page.locator('.work').filter({ hasText: `${second.name}的作业` })
  await card.getByRole('button', { name: '移除优秀' }).click()
  await tap('移除')
  await see('已移除')
  await card.waitFor({ state: 'detached' })
})

it('keeps feedback that was typed when the app closed', async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher })
  const { id: homeworkId } = sampleSmartHomework(server).open
  const [work] = worksIn(server.state, smartWorks, { homeworkId })
  await page.goto(`${server.url}/pages/homework/smart/correctResult/index?answerId=${work.id}`)
  await tap('编辑点评')
  await page.getByPlaceholder('请输入总评内容').fill('字迹工整')
  // Nothing has been saved at this point, so the text has to outlast the page on its own.
  await page.reload()
  // The notice about restored changes belongs to the editor, which has to be opened again before
  // it can be seen.
  await tap('编辑点评')
  await see('已恢复上次没有保存的修改')
  await tap('保存')
  await see('保存成功')
  await see('字迹工整')
})
