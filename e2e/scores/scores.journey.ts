/*
 * Follows one exam from the homework list to its readers, into a pupil's report card and out to an
 * export job. The sample midterm supplies the counts that the screens must show, and the server's
 * record confirms the correction.
 */
import { expect, it } from 'vitest'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { recordsOf } from '@service/areas/scoreSheets/sheets'
import { exportJobs } from '@service/school/exportJobs'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('follows who has read the scores of an exam, corrects one, and exports them', async () => {
  const { page, server, tap, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  allowErrors(/record\/list/)
  const { midterm } = sampleScoreSheets(server)
  const records = recordsOf(server.state, midterm.id)
  // Only the first request for the list is refused, so the retry can succeed. The fault has to be
  // in place before the sheet is opened.
  server.faults.add({ path: '/record/list', kind: 'refuse', times: 1 })
  await tap('筛选')
  await page.getByRole('tab', { name: '成绩单', exact: true }).click()
  await tap(midterm.name)

  // Until it is known who has read them, nobody is named.
  await see('发布班级：向日葵中队-四年级2班')
  await page.getByRole('button', { name: '重试' }).waitFor()
  expect(await page.getByRole('button', { name: '一键提醒' }).isDisabled()).toBe(true)
  await tap('重试')
  await see('未读家长 (28)')
  await tap('复制未读提醒')
  await see('已拷贝未读名册')
  await tap('一键提醒')
  // 4 reminded and 24 skipped make up the 28 unread pupils.
  await see('已提醒4人，跳过24人')

  const signed = records[1]
  await page.getByRole('tab', { name: '已读家长 (14)' }).click()
  await page.getByRole('button', { name: signed.studentName }).click()
  await see('已完成电子签名签署')
  const row = page.getByRole('row', { name: /^数学/ })
  await row.getByText('82', { exact: true }).waitFor()
  await tap('修改分数')
  // 98.57 ends up as 98.5: the second decimal is cut off, as rounding would give 98.6.
  await page.getByLabel('数学', { exact: true }).fill('98.57')
  await page.getByRole('switch', { name: '英语缺考' }).click()
  await tap('保存变更')
  await see('保存成功')
  await row.getByText('98.5', { exact: true }).waitFor()
  // 107 + 98.5
  await see('205.5')
  // `signed` was taken before the edit and isn't looked up again, so this relies on the service
  // changing that same object. The absent subject keeps its 75 but adds nothing to the total.
  expect(signed.items.map(({ score, isAbsent }) => [score, isAbsent])).toEqual([
    [107, false],
    [98.5, false],
    [75, true],
  ])

  await tap('返回成绩单')
  await tap('成绩Excel（点击下载）')
  await see('后台导出中')
  await tap('确定')
  await expect.poll(currentPath).toBe('/pages/my/export/index')
  expect(exportJobs(server.state).find(({ name }) => name === midterm.name)).toBeDefined()
})
