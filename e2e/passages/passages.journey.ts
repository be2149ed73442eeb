/*
 * Follows questions made from texts from the editor to the record and the printed PDF. The first
 * test hides parts of a poem, reloads, edits the text and reads the print; the second types before
 * a blank through an input method and inspects the stored marks; the third prints a sample of
 * scenes. What is hidden must be missing from the questions and present in the answers.
 */
import { expect, it } from 'vitest'
import type { TextBlankQuestion } from '@/api/words/wordQuestions'
import { openApp } from '@e2e/support/harness'
import { readQuestionPdf } from '@e2e/support/questionPdfs'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'

/**
 * Takes the last record, so it relies on the question just saved being at the end.
 */
const newestQuestion = ({ state }: LocalServer) => wordQuestions(state).all().at(-1)!

/**
 * Reads the questions (0) and the answers (1) and joins the text of their pages, so a sentence may
 * run across a page break.
 */
async function readPdf(server: LocalServer, id: string) {
  const [questions, answers] = [
    await readQuestionPdf(server, id, 0),
    await readQuestionPdf(server, id, 1),
  ]
  // The sizes of both prints go into one set, so a single page of another size would add a second
  // member and fail.
  expect(new Set([...questions, ...answers].map(({ size }) => size))).toEqual(
    new Set(['210 × 297']),
  )
  const textOf = (pages: typeof questions) => pages.map(({ text }) => text).join('')
  return { questions: textOf(questions), answers: textOf(answers) }
}

it('prints passages of a textbook without what the teacher has hidden', async () => {
  const { server, page, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/chinese/blankTextSelect',
  })
  const character = (index: number) => page.locator(`#TextParagraph0mark${index}`)
  await tap('确定')
  for (const name of ['山行', '望天门山']) await page.getByRole('checkbox', { name }).click()
  await tap('下一步（已选2篇）')
  await tap('收起设置')
  // 远上寒山石径斜
  await character(3).click()
  // The phone may close the app before she saves.
  await page.reload()
  await see('已恢复上次没有保存的修改')
  await tap('保存题目')
  await see('保存成功')

  await page.getByLabel('更多操作').first().click()
  await tap('编辑')
  await tap('隐藏单字')
  await tap('显示')
  await tap('收起设置')
  // 霜叶红于二月花
  await character(25).click()
  await expect.poll(() => character(25).textContent()).toContain('shuāng')

  await tap('编辑内容')
  const text = page.getByLabel('课文内容', { exact: true }).first()
  // One character replaces another, so the hidden one keeps its index, 25, and only its pinyin has
  // to change.
  await text.fill((await text.inputValue()).replace('霜', '枫'))
  await tap('完成')
  await expect.poll(() => character(25).textContent()).toContain('fēng')
  await tap('保存题目')
  await see('保存成功')

  const { questions, answers } = await readPdf(server, newestQuestion(server).id)
  // The clicked line is missing between the title and the comma. The hidden 枫 is printed as fēng,
  // while the other 枫 in the line before stays readable.
  expect(questions).toContain(
    '姓名学号成绩山行，白云生处有人家。停车坐爱枫林晚，fēng叶红于二月花。',
  )
  // Pinyin stands among the characters of the answers, so Latin letters, including those with tone
  // marks, are removed before comparing.
  expect(answers.replace(/\p{Script=Latin}/gu, '')).toContain(
    '（答案）山行远上寒山石径斜，白云生处有人家。停车坐爱枫林晚，枫叶红于二月花',
  )
})

it('keeps blanks with their characters while Chinese is typed before them', async () => {
  const { server, page, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/chinese/textBlank/textSelect',
  })
  await type('请输入课文内容', '静夜思\n床前明月光，疑是地上霜。\n\n春晓\n春眠不觉晓，处处闻啼鸟。')
  await tap('下一步')
  await tap('隐藏单字')
  await tap('收起设置')
  // The index counts from 0 without the title: 床 is 0, 前 is 1 and 明 is 2.
  await page.locator('#TextParagraph0mark2').click()

  await tap('编辑内容')
  await page.getByLabel('课文内容', { exact: true }).first().focus()
  // The caret goes to the very start, because only text typed before the blank can displace it.
  await page.keyboard.press('Control+Home')
  const keyboard = await page.context().newCDPSession(page)
  // Each composition replaces the one before, so the unfinished text is 1, 3 and then 5 characters
  // long. The blank must follow these changes without adding them up.
  for (const typed of ['k', 'kan', 'kanna']) {
    const caret = { selectionStart: typed.length, selectionEnd: typed.length }
    await keyboard.send('Input.imeSetComposition', { text: typed, ...caret })
  }
  // Ends the composition with two characters in place of the five letters.
  await keyboard.send('Input.insertText', { text: '看那' })
  await tap('完成')
  await tap('保存题目')
  await see('保存成功')

  const { record } = newestQuestion(server)
  // 明 moves from 2 to 4 because two characters now precede the text; end is exclusive, so 4 to 5
  // covers one character.
  expect((record as TextBlankQuestion).content).toEqual([
    {
      title: '静夜思',
      text: '看那床前明月光，疑是地上霜。',
      titleMark: [],
      textMark: [{ start: 4, end: 5, text: '明' }],
    },
    { title: '春晓', text: '春眠不觉晓，处处闻啼鸟。', titleMark: [], textMark: [] },
  ])
})

it('prints scenes without any character of their words', async () => {
  const { server } = await openApp({ teacher: sampleTeacher })
  const { questions, answers } = await readPdf(server, sampleWordQuestions(server).library.id)
  // 安静 and 翻阅 leave no text behind, so the words around them stand side by side here, while the
  // answers contain them.
  expect(questions).toContain('1.走进图书馆，大家都放轻了脚步，地喜欢的书。2.管理员阿姨地告诉我们')
  expect(answers).toContain('大家都放轻了脚步，安静地翻阅喜欢的书')
})
