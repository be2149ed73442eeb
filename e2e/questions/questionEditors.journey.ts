/*
 * Two journeys edit a scheduled essay homework from the homework tab. Both start with
 * openHomeworkTab, which adds to the app's helpers a card locator, a way into the editor and a
 * look at the stored question. The first goes through missing input, a refused save, a draft that
 * survives a reload and a homework deleted meanwhile. The second builds a question from photos and
 * attaches it.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { essayHomework } from '@service/areas/essays/homework'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { allHomework } from '@service/school/homework/homework'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

async function openHomeworkTab() {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/homework/index' })
  const { page, server, tap, see } = app
  const { id } = sampleEssayHomework(server).scheduled
  const cardOf = (name: string) => page.getByRole('article').filter({ hasText: name })

  async function openEditor(name: string) {
    await cardOf(name).getByRole('button', { name: '更多操作' }).click()
    await tap('编辑')
    await see('保存作业')
  }
  // Looks the homework up at each call, so it shows the record as it is after a save. It must not
  // be called once the homework is deleted, because there would be nothing to destructure.
  const question = () => {
    const { details } = allHomework(server.state).get(id) as ReturnType<typeof essayHomework.find>
    return details.questionInfo
  }
  return { ...app, id, cardOf, openEditor, question }
}

it("changes a published homework's name and question, and its card and page follow", async () => {
  const { page, server, id, tap, see, type, cardOf, openEditor, question } = await openHomeworkTab()
  await tap('我的动物朋友')
  await tap('去修改')
  await type('作业名称', '春天来了')
  await page.getByRole('tab', { name: '半命题' }).click()
  await tap('保存作业')
  await see('请输入半命题作文题目')
  const title = page.getByPlaceholder('半命题要求题目名称，如：今天真___')
  await title.click()
  // Clicking the field puts a blank of underscores into it. fill replaces the whole value, so the
  // new title has to bring its own blank.
  expect(await title.inputValue()).toBe('_______')
  await title.fill('春天的____')
  await type('作文题目', '写一写你眼中的春天。')

  await tap('字数要求：300～400 字')
  // Emptying the maximum leaves just the lower limit of 300, which is stored as wordNumMax: null
  // and not as 0.
  await page.getByPlaceholder('不限').fill('')
  await see('本次设置：不少于 300 字')
  await tap('确定')
  // Refuses one save only: the first tap shows the message, and the second sends the same form
  // without anything being typed again.
  server.faults.add({ path: /homework\/manage/, kind: 'refuse', msg: '系统繁忙', times: 1 })
  await tap('保存作业')
  await see('系统繁忙')
  await tap('保存作业')
  await page.getByRole('heading', { name: '春天来了' }).waitFor()
  await tap('展开')
  await see('写一写你眼中的春天。')
  expect(question()).toMatchObject({
    questionType: 'Semi_Prompt',
    questionTypeName: '春天的____',
    wordNumMax: null,
  })

  await page.goBack()
  await openEditor('春天来了')
  // Typed but not saved, so only a kept draft can bring it back after the reload. The homework's
  // name stays as it was, which is why its card is still found by it afterwards.
  await title.fill('夏天的____')
  await page.reload()
  await see('已恢复上次没有保存的修改')
  expect(await title.inputValue()).toBe('夏天的____')
  await page.goBack()
  await tap('确定')

  // A colleague deletes it meanwhile.
  await openEditor('春天来了')
  allHomework(server.state).delete(id)
  await tap('保存作业')
  await see('内容不存在或已被删除')
  await page.goBack()
  await cardOf('春天来了').waitFor({ state: 'detached' })
})

it('writes a question with the help of photos, and gives it to the homework', async () => {
  const { page, tap, see, type, question, cardOf, openEditor } = await openHomeworkTab()
  await openEditor('我的动物朋友')
  await tap('使用以往自定义题目')
  await tap('自定义作文')
  await see('创建作文题目')

  async function choosePicture(button: RegExp) {
    // The wait starts before the taps that open the chooser and is awaited after them; begun
    // later, it could miss the event.
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: button }).filter({ visible: true }).click()
    await tap('从相册中选取')
    const buffer = createCanvas(60, 80).toBuffer('image/jpeg')
    await (await chooser).setFiles({ name: '题目.jpg', mimeType: 'image/jpeg', buffer })
  }
  // Polls the last field with exactly this label, because its text comes from the service some
  // time after the upload or the tap.
  const isFilled = (field: string) =>
    expect.poll(() => page.getByLabel(field, { exact: true }).last().inputValue()).toContain('示例')

  await page.getByRole('tab', { name: '看图写话' }).last().click()
  await choosePicture(/上传图片/)
  await see('图片识别成功！')
  await type('作文名称', '公园一角')
  await choosePicture(/作文题目$/)
  await isFilled('作文题目')
  await choosePicture(/批改标准$/)
  await isFilled('批改标准')
  await page.getByRole('button', { name: '写作指导' }).last().click()
  await tap('AI 生成')
  await isFilled('参考范文')
  await tap('保存')
  await see('保存成功')

  await tap('公园一角')
  await see('上传图片')
  await tap('保存作业')
  await cardOf('我的动物朋友').waitFor()
  // The first photo has to reach the homework in two forms: as the address of a picture, and as
  // the text recognised in it.
  const { cover, imgContent } = question()!
  expect(cover).toMatch(/^http/)
  expect(imgContent).toContain('示例')
})
