/*
 * Gives homework from a draft and edits it afterwards, checking the stored record after each
 * publication. Uploads are held from before the first picture until publishing has begun, so the
 * draft has to survive a reload with its pictures still pending. The later edit changes the name
 * and the time but must leave description, pictures and answers alone.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

const photo = {
  name: 'task.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

/**
 * The button is looked up in the editor, because the form and the answer dialog each have one. The
 * chooser and the album entry belong to the page as a whole.
 */
async function attachPhoto(page: Page, editor: Page | Locator) {
  await editor.getByRole('button', { name: '拍照' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册中选取' }).click()
  await (await chooser).setFiles([photo])
}

it('gives a class homework for later, from a draft whose pictures were not uploaded, and edits it', async () => {
  const path = '/pages/homework/common/index'
  const { page, server, see, tap, type } = await openApp({ teacher: sampleTeacher, path })
  const { poplars } = sampleClasses(server)
  const release = server.faults.hold(/^\/storage\/$/)
  await attachPhoto(page, page)
  await page.getByRole('button', { name: '上传作业答案' }).click()
  await attachPhoto(page, page.getByRole('dialog', { name: '上传作业答案' }))
  await type('请输入作业答案', '见课文第三段')
  await tap('完成')
  await type('请输入作业名称', '阳台上的植物')
  await type('请写任务要求', '观察一周，每天写一句话。')
  await page.getByRole('checkbox', { name: poplars.name }).click()
  await tap('存草稿')
  await see('草稿已保存')
  await page.reload()
  await see('发现草稿')
  await tap('使用草稿')
  await see('已上传')
  // The chosen class must come back from the draft as well, still ticked.
  await page.getByRole('checkbox', { name: poplars.name, checked: true }).waitFor()

  await page.getByRole('button', { name: '发布时间' }).click()
  await tap('定时发布')
  const tomorrow = page.getByRole('dialog', { name: '定时发布时间' }).getByRole('button').nth(2)
  await tomorrow.click()
  await tap('确定')
  await tap('发布')
  // Publishing waits for the held pictures, and succeeds once release() lets them through.
  await see('发布中')
  release()
  await see('发布成功')
  // Reads the newest homework on each call, so the same helper shows the record before and after
  // the edit.
  const given = () => allHomework(server.state).all().at(-1)!
  // toMatchObject compares arrays by length too, so this demands exactly one picture, in the task
  // and in the answers alike.
  const attachFiles = [{ type: 'IMAGE' }]
  const content = {
    description: '观察一周，每天写一句话。',
    attachFiles,
    answers: { content: '见课文第三段', attachFiles },
  }
  expect(given()).toMatchObject({ classId: poplars.id, details: content })
  expect(new Date(given().publishTime!).getTime()).toBeGreaterThan(server.clock.now())

  await tap('点击查看作业')
  const card = page.getByRole('article').filter({ hasText: '阳台上的植物' }).first()
  await card.getByRole('button', { name: '更多操作' }).click()
  await tap('编辑')
  await type('请输入作业名称', '窗台上的植物')
  await page.getByRole('button', { name: '发布时间' }).click()
  await tap('立即发布')
  await tap('保存')
  await see('保存成功')
  await see('窗台上的植物')
  // Publishing at once clears the planned time, hence null, while the details are held against the
  // same content as before.
  expect(given()).toMatchObject({ name: '窗台上的植物', publishTime: null, details: content })
})
