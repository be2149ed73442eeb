/*
 * Follows three ways to write word questions: a dictation, questions around given words, and
 * verses with blanks. The tests share a helper that opens an authoring page for the sample teacher
 * and adds the steps for tabs and textbook words. Each one makes the service refuse a request
 * once, to see that typed work survives and a second try succeeds, and then checks the result on
 * the screen or in the service's records.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import type { TextBlankQuestion } from '@/api/words/wordQuestions'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

async function openAuthoring(page: string) {
  const app = await openApp({ teacher: sampleTeacher, path: `/pages/zc/chinese/${page}` })
  const { page: browser, tap } = app
  // Exact, as a name would otherwise match any longer one that contains it.
  const check = (name: string) => browser.getByRole('checkbox', { name, exact: true }).click()
  const openTab = (name: string) => browser.getByRole('tab', { name }).click()

  /** The nine words of the first unit's word table. */
  async function takeTextbookWords() {
    await tap('确认选择')
    await check('第一单元')
    await tap('识字表 10')
    await tap('写字表 10')
    // The number of chosen words has to reach nine before the choice is confirmed.
    await browser.getByText('9', { exact: true }).waitFor()
    await tap('确定选择')
  }
  return { ...app, openTab, takeTextbookWords }
}

/**
 * In the order of the textbook, joined by blanks as the input field shows them.
 */
const unitWords = '早晨 操场 红领巾 朗读 安静 忽然 书包 雨伞 微笑'

it('makes a dictation of typed words, a textbook and a photo, and changes it later', async () => {
  const { page, server, tap, see, type, takeTextbookWords } =
    await openAuthoring('dictation/showPage')
  const words = page.getByLabel(/^请输入需要默写的词语/)
  await words.fill('小草\n')
  // The tab beside it has the same buttons.
  const tapFirst = (name: string) => page.getByRole('button', { name }).first().click()
  await tapFirst('从教材导入')
  await takeTextbookWords()
  // One typed word and nine from the textbook put the last at number ten; the photo then adds the
  // eleventh.
  await see('10、微笑')

  const chooser = page.waitForEvent('filechooser')
  await tapFirst('拍照录词')
  await tap('从相册中选取')
  const buffer = createCanvas(60, 80).toBuffer('image/jpeg')
  await (await chooser).setFiles({ name: '词语.jpg', mimeType: 'image/jpeg', buffer })
  await see('11、示例词语')
  await type('请输入题目名称', '第一单元听写')

  // Going back asks first, and the reload that follows shows that the unsaved words were kept.
  await page.goBack()
  await see('修改还没有保存，确定要退出吗？')
  await page.reload()
  await see('11、示例词语')

  // With `times: 1` the first save is refused and the second goes through, from the same page and
  // with nothing typed again.
  server.faults.add({ path: 'dictation/save', kind: 'refuse', msg: '系统繁忙', times: 1 })
  await tap('保存题目')
  await see('系统繁忙')
  await tap('保存题目')
  await see('保存成功')

  await page.getByRole('heading', { name: '第一单元听写' }).waitFor()
  await page.getByRole('button', { name: '更多操作' }).first().click()
  await tap('编辑')
  await see('11、示例词语')
  // A string given to `toMatch` need only be contained. It checks that the three sources kept
  // their order: typed, textbook, photo.
  expect(await words.inputValue()).toMatch(`小草 ${unitWords} 示例词语 `)
  expect(await page.getByPlaceholder('请输入题目名称').inputValue()).toBe('第一单元听写')
})

it('has questions written around typed and textbook words, and puts them on a sheet', async () => {
  const { page, server, tap, see, openTab, takeTextbookWords } = await openAuthoring('scene/index')
  await openTab('手动录词')
  await page.getByLabel('第1题').fill('春天 花朵')
  await openTab('教材录词')
  await takeTextbookWords()
  // Sets four words to a question, so nine words fill three: four, four and one. The last word,
  // 微笑, is therefore alone in the third.
  await tap('4 个字词')
  await tap('确认录入')
  expect(await page.getByLabel('第3题').inputValue()).toBe('微笑')

  // What was typed is still there.
  await openTab('手动录词')
  // One question fails to be written, which brings up the button to write it again.
  server.faults.add({ path: 'generate/single', kind: 'refuse', times: 1 })
  await tap('一键AI生成题目')
  await tap('确定')
  await tap('重新生成')
  await see('(花朵)')
  await tap('下一步即可预览修改题目信息')
  await see('情景字词')
  // The reading of 春, from the typed word 春天, shows that the sheet has pinyin.
  await see('chūn')
})

it('keeps typed verses when writing fails, and blanks those of a textbook on the sheet', async () => {
  const { page, server, tap, see, openTab } = await openAuthoring('sceneDictation/index')
  await openTab('AI出题')
  await page.getByLabel('诗句').fill('千山鸟飞绝')
  server.faults.add({ path: 'aiTextScene', kind: 'refuse', msg: '系统繁忙', times: 1 })
  await tap('AI一键生成题目')
  await tap('确定')
  await see('系统繁忙')
  expect(await page.getByLabel('诗句').inputValue()).toBe('千山鸟飞绝')

  await openTab('手动录题')
  // This takes the first place, so the verse from the textbook becomes the second question.
  await page.getByLabel('第1题').fill('我自己的题目')
  await tap('选择教材')
  await tap('确定')
  await page.getByRole('checkbox', { name: '山行' }).click()
  await tap('下一步（已选1篇）')
  await openTab('拆分')
  await page.getByRole('checkbox', { name: /^停车坐爱枫林晚/ }).click()
  await tap('确认选择')
  // Typing at the start, where `fill` would replace the whole text, moves the blank: 霜叶 goes from
  // position 8 to 11, behind the three signs of '杜牧：'.
  await page.getByLabel('第2题').press('Home')
  await page.getByLabel('第2题').pressSequentially('杜牧：')
  await tap('下一步即可预览修改题目信息')
  await tap('保存题目')
  await see('保存成功')
  // The newest record is the one just saved.
  const stored = wordQuestions(server.state).all().at(-1)!.record as TextBlankQuestion
  expect(stored.content.map(({ text }) => text)).toEqual([
    '我自己的题目',
    '杜牧：停车坐爱枫林晚，霜叶红于二月花。',
  ])
  // The mark has to agree with the text it points to: `slice(11, 18)` gives the seven signs of the
  // blank. A mark left at its old place would cut out other words.
  const [{ start, end, text }] = stored.content[1].textMark
  expect([text, stored.content[1].text.slice(start, end)]).toEqual(Array(2).fill('霜叶红于二月花'))

  // No way back leads into the steps, where the question would be stored again.
  await tap('返回')
  await page.waitForURL(/pages\/index\/index/)
})
