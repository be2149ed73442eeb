/*
 * Drives the browser and checks the server's own records along the way. One app session runs
 * through the whole test, and its order matters: the work handed in first is the one marked next,
 * and its pupil's name finds the card again.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { commonWorks } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'
import { scrollDownTo } from '@e2e/support/scrollDownTo'

it("hands in a pupil's homework, marks its picture, and takes a work out of the excellent ones", async () => {
  const { server, page, tap, type, see } = await openApp({ teacher: sampleTeacher })
  const { id: homeworkId } = sampleCommonHomework(server).open
  const works = () => worksIn(server.state, commonWorks, { homeworkId })
  const before = works().length

  await page.goto(`${server.url}/pages/homework/common/detail?homeworkId=${homeworkId}`)
  await page.getByRole('tab', { name: /^未提交/ }).click()
  const missing = page.locator('.pupil').last()
  const name = (await missing.locator('.name').textContent())!
  await missing.click()
  await see(`${name} 的作业`)
  await tap('确认提交')
  await see('请上传图片或输入作业内容')

  await type('请输入作业内容', '我给外婆讲了“亡羊补牢”。')
  await tap('拍照')
  // Waiting starts before the tap that opens the chooser, since an event fired earlier than the
  // wait would be missed.
  const chooser = page.waitForEvent('filechooser')
  await tap('从相册中选取')
  const photo = createCanvas(300, 400).toBuffer('image/png')
  await (await chooser).setFiles([{ name: 'story.png', mimeType: 'image/png', buffer: photo }])
  // The refusal holds for one request, so the second tap sends the same form successfully. Over
  // both attempts the number of works rises by one, not two.
  server.faults.add({ path: '/user/smartGrading/submit', kind: 'refuse', times: 1 })
  await tap('确认提交')
  await see('系统繁忙，请稍后再试')
  await tap('确认提交')
  await see('提交成功')
  await see('已提交')
  const scrolled = page.locator('main.content').last()
  await expect.poll(() => scrolled.evaluate(({ scrollTop }) => scrollTop)).toBe(0)
  expect(works()).toHaveLength(before + 1)
  const work = works().at(-1)!
  expect(work).toMatchObject({ name, files: [{ type: 'IMAGE' }] })

  const card = page.locator('.submission', { hasText: name })
  await scrollDownTo(card)
  await card.getByRole('button', { name: '在图片上批改' }).click()
  const editor = page.frameLocator('iframe')
  await editor.getByAltText('第1张图片').click()
  await editor.getByRole('button', { name: '保存' }).click()
  await editor.getByText('已保存').waitFor()
  // `work` was taken from the state before the marking, so this relies on the service changing
  // that record in place.
  expect(work.markedFiles).toHaveLength(1)
  await page.goBack()

  await tap('优秀作业')
  const excellent = page.locator('.card', { hasText: '移除优秀' })
  await excellent.first().waitFor()
  // `count` doesn't wait for elements, so the first card must be visible before it.
  const count = await excellent.count()
  await excellent.first().getByRole('button', { name: '移除优秀' }).click()
  await tap('移除')
  await see('已移除')
  await expect.poll(() => excellent.count()).toBe(count - 1)
})
