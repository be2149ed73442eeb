/*
 * Corrects word verdicts in two places, on the enlarged sheet and in the editor's frame, and
 * checks that other views follow. The sample sheets are the service's own records: after a save
 * the tests read the new verdicts from the same objects, and compare them with what the pages
 * show.
 */
import { expect, it } from 'vitest'
import { wordWorks } from '@service/areas/words/records'
import { sampleFirstGeneration, sampleWordHomework } from '@service/areas/words/samples'
import { scoreOf } from '@service/areas/words/verdicts'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

it('corrects a verdict on the enlarged sheet, and the homework shows the new score', async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher })
  const { homework, sheets } = sampleFirstGeneration(server)
  // Needs a sheet with a word marked wrong, which is verdict 2; the correction turns it into 1.
  const sheet = sheets.find(({ words }) => words.some(({ verdict }) => verdict === 2))!
  // The word's position in the sheet is also the number in the id of its mark on the page.
  const place = sheet.words.findIndex(({ verdict }) => verdict === 2)
  const pupil = page.getByRole('button', { name: sheet.name })
  // Computes the score at each call, so the same check expects the old score before the correction
  // and the new one after it.
  const seeScore = () => pupil.getByRole('img', { name: `${scoreOf(sheet)}分` }).waitFor()
  await page.goto(`${server.url}/pages/zc/homework/index?homeworkId=${homework.id}`)
  await tap('显示分数')
  await seeScore()
  await pupil.click()

  const word = page.locator(`#page0item${place}`)
  const finger = await fingerOn(page)
  // Measuring waits for the image, without which the mark may not have its final size.
  await word.locator('img').waitFor()
  const { width } = (await word.boundingBox())!
  await finger.spread(word, 30, 60)
  // The fingers move from 30 to 60 apart, about twofold; 1.5 leaves room for a spread that isn't
  // followed exactly.
  await expect.poll(async () => (await word.boundingBox())!.width).toBeGreaterThan(width * 1.5)

  // Measured again, as the enlargement has moved the word. The tap lands just inside its corner.
  const { x, y } = (await word.boundingBox())!
  await page.touchscreen.tap(x + 10, y + 10)
  const chip = page.getByRole('button', { name: sheet.words[place].word, pressed: true })
  await chip.waitFor()
  await tap('正确')
  // The refused save leaves the correction unsaved on the page, so that the export has something
  // to save.
  server.faults.add({ path: 'saveResult', kind: 'refuse', msg: '', times: 1 })
  await tap('保存修改')
  await see('保存失败')
  // Parents get the file: it has the correction, too.
  await tap('导出PDF')
  await see('保存成功')
  // The correction has reached the service through the export, with no second tap on the save
  // button.
  expect(sheet.words[place].verdict).toBe(1)
  await tap('关闭')
  await page.goBack()
  await seeScore()
})

it('steps to the next pupil, and shows what the editor has changed', async () => {
  const { page, server, tap } = await openApp({ teacher: sampleTeacher })
  const homeworkId = sampleWordHomework(server).open.id
  // Neighbours in the list of sheets, so the second pupil is one step from the first.
  const [first, second] = worksIn(server.state, wordWorks, { homeworkId })
  await page.goto(`${server.url}/pages/zc/result/indexV1?id=${first.id}&homeworkId=${homeworkId}`)
  await page.getByRole('tab', { name: second.name }).click()
  await page.getByRole('tab', { name: second.name, selected: true }).waitFor()
  // The address of the drawn picture stands for its content: a page drawn anew gets another one.
  const drawnPage = () =>
    page.getByRole('button', { name: '放大第1页' }).first().locator('img').getAttribute('src')
  const before = await drawnPage()

  await tap('手动修改标注')
  const editor = page.frameLocator('iframe')
  const [{ word, verdict }] = second.words
  // Picks the opposite of the present verdict, so that there is a change to save whichever it was.
  await editor.getByLabel(word).selectOption(verdict === 2 ? '正确' : '错误')
  await editor.getByRole('button', { name: '保存' }).click()
  await editor.getByText('已保存').waitFor()
  // The record has changed before the return, so what follows tests the drawing alone.
  expect(second.words[0].verdict).not.toBe(verdict)
  await page.goBack()
  await expect.poll(drawnPage).not.toBe(before)
})
