/*
 * Follows one teacher through the whole course: first launch, sign-in by code, three essays with a
 * photo each, grading, a corrected score and a Word report. Grading is held back and released by
 * the test, so that both its running and its finished state can be seen.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { openApp } from '@e2e/support/harness'
import { signInByCode } from '@e2e/support/signInByCode'

const phone = '13900000002'

/** A page as a phone photographs it. */
function photo(name: string) {
  const canvas = createCanvas(900, 1200)
  const context = canvas.getContext('2d')
  context.fillStyle = '#f4f1e8'
  context.fillRect(0, 0, 900, 1200)
  return { name: `${name}.jpg`, mimeType: 'image/jpeg', buffer: canvas.toBuffer('image/jpeg') }
}

it('brings a new teacher from her first essays to a report on one of them', async () => {
  const app = await openApp({
    device: 'ios',
    firstLaunch: true,
    clockSpeed: 3,
    separateHosts: true,
  })
  const { page, server, tap, type, see, seeTab } = app
  await tap('语文')
  await tap('确定')
  await signInByCode(app, phone)
  await seeTab('首页')
  await see('Hi，欢迎来到Gradwyn')

  await tap('作文批改')
  const pupils = ['李想', '周可', '许愿']
  for (const [index, pupil] of pupils.entries()) {
    // The page starts with one empty essay, so index 0 adds none; 1 and 2 each add theirs first.
    if (index) await page.getByText('添加下一份作文').click()
    const essay = page.getByRole('article').nth(index)
    const add = essay.getByRole('button', { name: '添加图片' })
    // Nothing lies over it: else the page would go to the essay before.
    await expect.poll(() => add.evaluate(isReachable)).toBe(true)
    await essay.getByPlaceholder('备注（选填，如学生姓名）').fill(pupil)
    await add.click()
    // Must listen before the tap that opens the chooser, or the event could pass unseen.
    const chooser = page.waitForEvent('filechooser')
    await tap('从相册中选取')
    await (await chooser).setFiles(photo(pupil))
  }
  await page.getByText('上传中').first().waitFor({ state: 'hidden' })
  await tap('提交作文')
  await tap('五年级')
  // Held before the essays are sent, or grading could end before its progress is checked.
  const startGrading = server.clock.holdJobs()
  await tap('确认提交')
  await see('作文已提交，请等待批改结束通知~')

  // The newest batch is open, and shows the grading's progress.
  await seeTab('首页')
  await see('批改中')
  startGrading()
  await see('3/3')
  // An article nested in another comes after it in the document, so the last match is the inner
  // one.
  const row = (pupil: string) => page.getByRole('article').filter({ hasText: pupil }).last()
  // Each essay polls its own status, and may finish later than the batch.
  await row('周可').getByRole('button', { name: '点击查看' }).click()
  await tap('编辑分数或评级')
  await type('分数', '21.5')
  await tap('确定')
  await see('保存成功')
  await tap('导出 Word')
  await page
    .getByRole('dialog', { name: /周可.*\.docx$/ })
    .frameLocator('iframe')
    .getByText('周可')
    .first()
    .waitFor()
  await page.goBack()
  await page.goBack()
  await row('周可').getByRole('img', { name: '21.5分' }).waitFor()
  // Counts without waiting, which works because the corrected row has already been updated.
  expect(await row('李想').getByRole('img', { name: '21.5分' }).count()).toBe(0)
})

/** Runs in the page. */
function isReachable(button: Element) {
  const { x, y, width, height } = button.getBoundingClientRect()
  // Asks what lies on top at the button's centre: with x 20 and width 100, at 70. A child such as
  // an icon counts as the button.
  return button.contains(document.elementFromPoint(x + width / 2, y + height / 2))
}
