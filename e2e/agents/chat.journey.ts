/*
 * Has conversations with the AI tools and disturbs them: sockets close midway, a request is
 * aborted, the page reloads, the end of an answer goes missing. After each disturbance the answer
 * must still be complete and the teacher's own text must be neither lost nor doubled. The '重新'
 * button serves as the sign that an answer has finished.
 */
import { expect, it } from 'vitest'
import { closeSockets, lostEnds } from '@service/areas/agents/answers/stream'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

const reference = {
  name: '观潮教参.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from('%PDF-1.4'),
}

it('answers a form with a document, whole even when the line is lost, and goes on later', async () => {
  const { page, server, tap, type, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/agent/index',
  })
  await page
    .getByRole('button', { name: /^教案生成/ })
    .first()
    .click()
  await tap('一键生成')
  await see('年级不能为空')
  await tap('年级：请选择')
  await tap('四年级')
  await tap('确定')
  await type('课题', '观潮')
  await type('课时', '8')
  // The wait is set up before the tap that opens the chooser, since an event fired earlier would
  // be missed.
  const chooser = page.waitForEvent('filechooser')
  await tap('上传文件word、pdf、excel、ppt、txt')
  await (await chooser).setFiles(reference)
  await see('观潮教参.p...')
  await tap('一键生成')

  // She scrolls up to read while the text grows. Then the line is lost, and pieces with it.
  const list = page.locator('.list')
  await see('第2课时')
  // The list has to have followed the text down first; otherwise the 0 expected further on would
  // prove nothing.
  await expect.poll(() => list.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0)
  await list.evaluate((element) => element.scrollTo(0, 0))
  closeSockets(server.state)
  await see('重新')
  // Neither the text that kept growing nor the recovery may pull her back down.
  expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBe(0)
  const answer = page.locator('.markdown').last()
  for (const part of [
    '第3课时',
    '第8课时',
    '《观潮教参.pdf》',
    '作业：把今天学到的讲给家里人听。',
  ]) {
    expect(await answer.textContent()).toContain(part)
  }
  // An exact count catches tables that were lost as well as pieces that were inserted twice.
  expect(await answer.locator('table').count()).toBe(9)

  await page.goBack()
  await expect.poll(currentPath).toBe('/pages/agent/index')
  await tap('历史记录')
  await page.getByRole('button', { name: /^观潮 教案生成/ }).click()
  await see('观潮教参.pdf')

  // What has not arrived stays in the field, also when she comes back.
  const field = page.getByLabel('有什么问题尽管问我')
  await type('有什么问题尽管问我', '怎么导入？')
  allowErrors(/generate/)
  // `times: 1` aborts the first attempt alone, so sending again after the reload gets through.
  await page.route(/teaching\/generate/, (route) => route.abort(), { times: 1 })
  await field.click()
  await tap('发送')
  await see('连接失败，请检查网络后重试')
  await page.reload()
  await expect.poll(() => field.inputValue()).toBe('怎么导入？')
  await field.click()
  await tap('发送')
  await see('“怎么导入？”')
  expect(await field.inputValue()).toBe('')
  await tap('重新')
  await see('（第2稿）')
  await see('重新')
  await page.getByRole('button', { name: '导出' }).last().click()
  await page.frameLocator('[role=dialog] iframe').getByText('先定一个小目标').waitFor()
})

it('shows an answer whole although its end got lost, and one that was begun before', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/agent/form?id=notice',
  })
  const again = page.getByRole('button', { name: '重新', exact: true })
  const field = page.getByLabel('有什么问题尽管问我')
  await type('主题', '秋游')
  await tap('一键生成')
  await again.waitFor()

  await field.fill('写短一点')
  await tap('发送')
  await see('“写短一点”')
  await page.reload()
  await again.waitFor()
  // The reload came while the question was being answered, and it must not show up a second time.
  expect(await page.getByText('“写短一点”').count()).toBe(1)
  expect(await field.isEnabled()).toBe(true)

  // Set before the next answer begins, so that this answer arrives without its end.
  lostEnds(server.state).isOn = true
  // With the page's clock under control, the long wait below takes no real time.
  await page.clock.install()
  await again.click()
  await see('最后用一句话收尾。')
  // The whole text is there, but without the end the app still counts the answer as running and
  // keeps the field closed.
  expect(await field.isEnabled()).toBe(false)
  await page.clock.runFor(31_000)
  await see('（第2稿）')
  await page.getByRole('button', { name: '不好' }).last().click()
  await type('请输入举报原因', '答非所问')
  await tap('确定')
  await see('已反馈成功')
})
