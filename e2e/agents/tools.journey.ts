/*
 * Searches for a tool and runs it in its iframe, then searches the old conversations and deletes
 * one.
 */
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('finds an AI tool, which asks for the microphone, and deletes an old conversation', async () => {
  const { page, tap, type, see, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/agent/index',
  })
  await see('AI教学备课')
  await type('请输入应用名称', '音量')
  await page.getByPlaceholder('请输入应用名称').press('Enter')
  await see('共找到1个工具')
  await page.getByRole('button', { name: '教室音量' }).click()
  await page.frameLocator('iframe').getByText('正在听').waitFor()
  await page.goBack()
  await tap('返回浏览')
  await see('课堂工具')

  await tap('历史记录')
  await see('课堂计时')
  await type('搜索文档标题', '第12课')
  await page.locator('.search').getByRole('button', { name: '搜索' }).click()
  await see('第12课 教案')
  // Polls because the list narrows only after the search has been answered.
  await expect.poll(() => page.locator('.chat').count()).toBe(1)
  await tap('更多操作')
  await tap('删除')
  await tap('确定')
  // The list still shows the search, so deleting its single hit leaves it empty.
  await see('当前内容为空')
  expect(currentPath()).toBe('/pages/agent/talkRecord/index')
})
