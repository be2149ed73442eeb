/*
 * Publishes comments on a class from the tool's iframe, then follows who has read them. The sample
 * class has 42 pupils, which all the counts refer to. The second half opens pages by address,
 * using ids from the sample data.
 */
import { expect, it } from 'vitest'
import { sampleClassComments } from '@service/areas/classComments/samples'
import { allHomework } from '@service/school/homework/homework'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('publishes the comments on a class, and names the parents who have not read them', async () => {
  const { page, server, tap, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/class/comment/index',
    device: 'android,wechat',
  })
  // The read list is refused once further down, and that error is expected.
  allowErrors(/readList/)
  await page.frameLocator('iframe').getByRole('button', { name: '查看写好的评语' }).click()
  await see('（1 / 42）')
  await tap('下一位')
  await see('（2 / 42）')
  await page.getByRole('radio', { name: '模版2' }).click()
  await tap('确认发布并分享')
  await see('发布成功')
  await tap('关闭')
  await expect.poll(currentPath).toBe('/pages/homework/index')

  // Opened again from the tool, the comments lead to what was published.
  await page.goto(`${server.url}/pages/agent/class-comment/index?chatId=classComments`)
  await tap('再次发布')
  await see('评语已经发布')
  await tap('先去查看')
  await see('未读 (42)')
  const published = allHomework(server.state).filter(({ name }) => name === '班级评语')
  // Publishing was asked for twice, but the second time must lead to the first homework and not
  // create another.
  expect(published).toHaveLength(1)

  server.faults.add({ path: '/user/comment/readList', kind: 'refuse', times: 1 })
  const { id } = sampleClassComments(server).midterm
  await page.goto(`${server.url}/pages/agent/class-comment/commentDetails/index?commentId=${id}`)
  await see('重试')
  // Without the list nobody can be named, so reminding has to wait.
  expect(await page.getByRole('button', { name: '一键提醒' }).isDisabled()).toBe(true)
  await tap('重试')
  // 11 unread and 31 read make up the 42.
  await see('未读 (11)')
  await tap('一键提醒')
  await see('已提醒')
  await page.getByRole('tab', { name: '已读 (31)' }).click()
  // nth counts from 0, so this is the third record and opens comment 3 of 42.
  await page.locator('.read-records li').nth(2).click()
  await see('（3 / 42）')
})
