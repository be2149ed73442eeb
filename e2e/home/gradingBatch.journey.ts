/*
 * Drives one batch of a word exercise through a failed sheet, regrading, renaming and deletion,
 * and compares the page with the server's records at the end. The steps build on one another:
 * regrading brings the count to 4/4, and the sheet that is then renamed is the one whose deletion
 * brings it to 3/3.
 */
import { expect, it } from 'vitest'
import { wordWorks } from '@service/areas/words/records'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'
import { scrollDownTo } from '@e2e/support/scrollDownTo'

it('regrades a word exercise and follows its progress; a deleted sheet is gone', async () => {
  const { page, server, tap, type, see } = await openApp({ teacher: sampleTeacher, clockSpeed: 3 })
  const batch = page
    .getByRole('article')
    .filter({ has: page.getByRole('heading', { name: '第五课 看拼音写词语' }) })
  const more = batch.getByRole('button', { name: '更多操作' })
  const sheetOf = (pupil: string) => batch.getByRole('article').filter({ hasText: pupil })
  await scrollDownTo(batch)
  await batch.getByRole('button', { name: '展开更多' }).click()
  await batch.getByText('1份失败').waitFor()
  await sheetOf('谢景行').click()
  await see('批改失败，请检查上传的图片是否有问题！')

  await more.first().click()
  await tap('一键重批')
  await page.getByRole('checkbox', { name: '黄泽洋' }).click()
  // Held before the regrade is confirmed, because the sheet could otherwise pass through 批改中
  // before the test looks for it.
  const startGrading = server.clock.holdJobs()
  await tap('确认重批')
  await tap('确定')
  await see('重批成功')
  await sheetOf('谢景行').getByText('批改中').waitFor()
  startGrading()
  await batch.getByText('4/4').waitFor()
  await sheetOf('谢景行').getByText('批改完成').waitFor()

  await sheetOf('黄泽洋').getByRole('button', { name: '更多操作' }).click()
  await tap('修改备注')
  await type('备注（选填，如学生姓名）', '黄泽阳')
  await tap('确定')
  await sheetOf('黄泽阳').getByRole('button', { name: '更多操作' }).click()
  await tap('删除')
  await tap('确定')
  await batch.getByText('3/3').waitFor()
  // The count on the page could drop without the record being gone, so the server's state is asked
  // as well.
  expect(
    wordWorks(server.state)
      .all()
      .map(({ name }) => name),
  ).not.toContain('黄泽阳')
})
