/*
 * Follows export jobs on the page that lists them: one from running to deleted, one whose download
 * fails once, and one opened on Android. The test finishes jobs itself through the service's
 * state, with a function that makes the document, so nothing depends on how long an export takes.
 */
import { expect, it } from 'vitest'
import { sampleEssayExports } from '@service/areas/essays/exports/samples'
import { pdfDocument, wordDocument } from '@service/core/documents'
import { exportJobs, finishExport } from '@service/school/exportJobs'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'
import { saveOpenedFile } from '@e2e/support/openedTable'

const openExports = (device: string) =>
  openApp({ device, teacher: sampleTeacher, path: '/pages/my/export/index' })

it('follows a running export until it can be opened, renamed and deleted', async () => {
  const { page, server, tap, type, see } = await openExports('ios')
  const newest = sampleEssayExports(server).running
  // Found by its time of creation, since the name changes during the journey.
  const card = page.getByRole('article').filter({ hasText: newest.createTime })
  await card.getByText('批量导出中').waitFor()
  const makePdf = () => pdfDocument({ title: newest.name, parts: [] })
  finishExport(server.state, newest, makePdf, 'pdf')
  await card.getByRole('button', { name: '下载PDF' }).click()
  await see('请点击右上角分享')
  await page
    .getByRole('dialog', { name: `${newest.name}.pdf` })
    .locator('canvas')
    .first()
    .waitFor()
  await page.goBack()

  await card.getByRole('button', { name: '重命名' }).click()
  // The outer spaces must be dropped and the slash kept, both on the card and in the record.
  await type('请输入', ' 三年级/二班 ')
  await tap('确定')
  await card.getByRole('heading', { name: '三年级/二班', exact: true }).waitFor()
  expect(newest.name).toBe('三年级/二班')

  await card.getByRole('button', { name: '更多' }).click()
  await tap('删除')
  await tap('确定')
  await see('删除成功')
  await card.waitFor({ state: 'detached' })
  expect(exportJobs(server.state).has(newest.id)).toBe(false)
  // The job that has moved up from the list's next page is loaded too.
  await page.getByRole('article').nth(4).waitFor()
})

it('says when the service sends no file, and shows a Word report at the next try', async () => {
  const { page, server, tap, see } = await openExports('ios')
  const makeWord = () => wordDocument({ title: '作文批改报告', parts: ['老师总评'] })
  // Finished before the reload, so the page loads the job with its file ready.
  finishExport(server.state, sampleEssayExports(server).word, makeWord, 'docx')
  await page.reload()
  // Refuses one download only, so the second tap gets the file.
  server.faults.add({ path: /storage/, kind: 'refuse', times: 1 })
  await tap('下载Word')
  await see('下载失败，请重试')
  // A failed download must not leave an empty viewer open.
  await expect.poll(() => page.getByRole('dialog').filter({ visible: true }).count()).toBe(0)
  await tap('下载Word')
  await page.frameLocator('iframe').getByText('老师总评').first().waitFor()
})

it('opens a file on Android where it cannot be shared', async () => {
  const { page, tap } = await openExports('android')
  await tap('下载Excel')
  // Only checks that the saved file has content, not what is in it.
  expect((await saveOpenedFile(page, '作文成绩表.xlsx')).length).toBeGreaterThan(0)
})
