/*
 * Follows a teacher through her own area: searching, renaming and deleting a grading record, then
 * sending feedback and signing out. Each test is one continuous session in which later steps rely
 * on the search or the text left by earlier ones.
 */
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('finds an essay by its remark, and remarks and deletes it', async () => {
  const { page, tap, type, see, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/my/index',
  })
  await see('60次')
  await tap('我的批改')
  const essays = page.locator('.record')
  // Waits for at least four records, so that the single one after the search proves that it has
  // filtered.
  await essays.nth(3).waitFor()
  await type('输入备注名称搜索', '徐诗涵')
  await page.locator('.search').getByRole('button', { name: '搜索' }).click()
  await expect.poll(() => essays.count()).toBe(1)

  await tap('更多操作')
  await tap('修改备注')
  await type('备注（选填，如学生姓名）', '徐诗涵（补交）')
  await tap('确定')
  await see('徐诗涵（补交）')
  await essays.getByText('点击查看').click()
  await expect.poll(currentPath).toBe('/pages/zw/index')
  await page.goBack()

  await tap('更多操作')
  await tap('删除')
  await tap('确定')
  // The search is still in force and its only match is gone. Clearing it must bring the other
  // records back.
  await see('当前内容为空')
  await tap('清空')
  await essays.nth(3).waitFor()
})

it('takes feedback once, keeps it when it could not be sent, and signs out', async () => {
  const { page, server, tap, type, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/my/index',
  })
  allowErrors(/feedback/)
  const field = '请输入您想反馈的问题或建议'
  await tap('关于我们')
  await page.getByText('帮助与反馈').click()
  // Spaces and line breaks alone do not count as feedback.
  await type(field, '  \n ')
  await tap('提交反馈')
  await see('请输入反馈内容')
  await type(field, ' 打印时少了一页 ')
  // An unreadable answer leaves open whether the feedback was stored, hence the warning about
  // sending it twice. The text must stay for the second attempt.
  server.faults.add({ path: '/user/auth/info/feedback', kind: 'notJson' })
  await tap('提交反馈')
  await see('反馈可能已经提交，再次提交可能会重复')
  await tap('知道啦')
  server.faults.clear()
  await tap('提交反馈')
  await see('反馈已提交')
  await tap('知道了')
  expect(await page.getByPlaceholder(field).inputValue()).toBe('')

  // Two steps back: from the feedback to 关于我们, and from there to the page with 退出登录.
  await page.goBack()
  await page.goBack()
  await tap('退出登录')
  await tap('确定')
  await expect.poll(currentPath).toBe('/pages/login/index')
})
