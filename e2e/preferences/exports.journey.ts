/*
 * Follows export settings from the teacher's taps to the finished Word files. The journey changes
 * the settings in the app and counts the requests that save them, then starts an export and asks
 * the service for the newest job until its archive is ready. Names, order and contents of the
 * files in that archive show whether the settings were used.
 */
import JSZip from 'jszip'
import { expect, it } from 'vitest'
import type { ExportJob } from '@/api/exports/exports'
import { sampleQuestions } from '@service/areas/questions/samples'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { callAsTeacher, timeToDraw } from '@service/testing'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'
import { scrollDownTo } from '@e2e/support/scrollDownTo'

it('exports a batch as the teacher has just arranged it', timeToDraw, async () => {
  const { page, server, tap, see, seeTab } = await openApp({
    teacher: sampleTeacher,
    clockSpeed: 100,
  })
  const question = sampleQuestions(server).favouriteSeason.name
  const saved: string[] = []
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().includes('/user/config/')) {
      saved.push(request.url())
    }
  })
  const batch = page.getByRole('article').filter({ hasText: question })
  await scrollDownTo(batch)
  await batch.getByRole('button', { name: '导出' }).click()
  await page.getByRole('button', { name: /^批量导出Word/ }).click()
  await tap('修改导出配置')

  await page.getByRole('tab', { name: '导出设置' }).click()
  await page.getByRole('button', { name: /^批量导出顺序/ }).click()
  // Opening the list of orders must not save anything; the choice counts only once it is
  // confirmed.
  expect(saved).toEqual([])
  await page.getByRole('dialog').getByText('姓名A-Z').click()
  await tap('确定')
  await page.getByRole('button', { name: '批量导出顺序：姓名A-Z' }).waitFor()
  await page.getByRole('button', { name: /^每篇单独/ }).click()
  await page.getByRole('button', { name: /^文档命名方式/ }).click()
  await page.getByRole('button', { name: /^学号 \+ 学生姓名/ }).click()
  await page.getByRole('switch', { name: '作文原稿与旁批' }).click()
  // One save for each change: the order, one file per essay, the naming and the switch.
  await expect.poll(() => saved.length).toBe(4)

  const finger = await fingerOn(page)
  const row = (name: string) => page.locator('.sortable', { hasText: name })
  await row('习作升格').scrollIntoViewIfNeeded()
  // Both places are measured before the press, while the rows still lie at rest. Their difference
  // is how far the finger has to move.
  const [from, to] = [await row('习作升格').boundingBox(), await row('老师总评').boundingBox()]
  await finger.press(row('习作升格').getByText('习作升格'))
  // The row must have been lifted first, or the movement would not drag it.
  await page.locator('.sortable.lifted').waitFor()
  await finger.moveBy(0, to!.y - from!.y)
  await finger.lift()
  await expect.poll(() => row('').first().textContent()).toContain('习作升格')
  // The whole drag adds a single save to the four before.
  await expect.poll(() => saved.length).toBe(5)

  await page.goBack()
  await seeTab('首页')
  await tap('直接导出')
  await see('后台批量导出中')
  const call = await callAsTeacher(server)
  const newestJob = async (): Promise<ExportJob> =>
    (await call('POST', '/user/record/export/batch/record', { pageNo: 1, pageSize: 1 })).data
      .records[0]
  // The job is listed before its archive exists, so its address is polled until it ends in `zip`.
  await expect.poll(async () => (await newestJob()).zipUrl, timeToDraw).toMatch(/zip$/)
  const bytes = await (await fetch((await newestJob()).zipUrl)).arrayBuffer()
  const { files } = await JSZip.loadAsync(bytes)

  const { autumnCakes, snowmanHat, yellowTulip } = sampleEssays(server)
  const names = [autumnCakes, snowmanHat, yellowTulip].map(({ name }) => name)
  // The comparison includes the order of the entries, which has to be the Chinese alphabetical one
  // chosen above.
  expect(Object.keys(files)).toEqual(
    names.sort((a, b) => a.localeCompare(b, 'zh-CN')).map((name) => `${name}_《${question}》.docx`),
  )
  // A .docx file is itself a zip archive, with its text in `word/document.xml`.
  const report = await JSZip.loadAsync(await Object.values(files)[0].async('nodebuffer'))
  const xml = await report.file('word/document.xml')!.async('string')
  // The angle brackets make this match an element whose whole text is the heading, not a mention
  // within a sentence.
  expect(xml).not.toContain('>作文原稿与旁批<')
  expect(xml.indexOf('>习作升格<')).toBeLessThan(xml.indexOf('>老师总评<'))
})
