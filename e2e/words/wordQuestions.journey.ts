/*
 * Follows a teacher through the lists of word questions: one journey filters, searches and
 * deletes, the other has a PDF made and opens it. Both read the outcome from the page and from the
 * server's records.
 */
import { expect, it } from 'vitest'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { hasPdf } from '@service/areas/wordQuestions/sheetPdfs'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('finds a question by its type and its name, and deletes it', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/index',
  })
  const { harvest, meadow } = sampleWordQuestions(server)
  const titles = page.getByRole('heading', { level: 3 })
  await see('看拼音写词语')
  await tap('筛选')
  // Only a button that is still pressed matches, so each click switches one type off.
  for (const other of ['看拼音写词语', '看词语写拼音', '课文填空']) {
    await page.getByRole('button', { name: other, exact: true, pressed: true }).click()
  }
  await expect.poll(() => titles.first().textContent()).toBe(meadow.name)

  await type('输入题目名称', '第二单元')
  await tap('搜索')
  // Comparing the whole list shows that the search left nothing but this question, so the menu
  // opened next is the right one.
  await expect.poll(() => titles.allTextContents()).toEqual([harvest.name])
  await tap('更多操作')
  await tap('删除')
  await see('该题目关联的所有作业都将被删除掉')
  await tap('确定')
  await see('删除成功')
  await see('当前内容为空')
  expect(wordQuestions(server.state).has(harvest.id)).toBe(false)

  await tap('清空')
  await see(meadow.name)
})

it("has a question's PDF made, and opens it when it is there", async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/index/ZcQuestionPage/index?zcType=PyToWord',
  })
  const question = sampleWordQuestions(server).spellings
  await type('输入备注名称搜索', question.name)
  // Once a single heading is left, the download button below can only belong to this question.
  await expect.poll(() => page.getByRole('heading', { level: 3 }).count()).toBe(1)
  await tap('下载打印')
  await tap('下载题目')
  await see('pdf生成中')
  await tap('关闭')
  // The first request merely starts the work. The server is asked until the file exists, for up to
  // 30 seconds, because only then does the same tap open it.
  await expect.poll(() => hasPdf(server, question), { timeout: 30_000 }).toBe(true)

  await tap('下载打印')
  await tap('下载题目')
  await page.getByRole('dialog', { name: `${question.name}.pdf` }).waitFor()
})
