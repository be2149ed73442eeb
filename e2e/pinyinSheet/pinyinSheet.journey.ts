/*
 * Drives a pinyin word sheet through the app from typing to print. The words are typed in, one
 * reading is corrected on the on-screen keys, and single characters are revealed in the preview
 * before saving. The stored question is then read from the server state, and its id fetches three
 * PDFs to compare with the preview and with each other. The order matters: the papers are counted
 * while the preview is still open, and the record exists only after saving.
 */
import { expect, it } from 'vitest'
import { openApp } from '@e2e/support/harness'
import { readQuestionPdf } from '@e2e/support/questionPdfs'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import { sampleTeacher } from '@service/school/samples'
import { callAsTeacher } from '@service/testing'

it('makes a sheet of typed words, and PDFs with and without the answers', async () => {
  const { server, page, tap, type, see, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/chinese/index',
  })
  await page.getByRole('button', { name: /^看拼音写词语/ }).click()
  await tap('自由出题')
  await tap('添加课文')
  await type('课文标题', '第一课')
  const words = '春天 燕子、长大 银行'
  await type('添加词语', `${words} ${'柳树 '.repeat(90)}`)
  await tap('确认')
  await see('yín háng')

  // The teacher wants the other reading.
  await tap('修改长大')
  // Five deletions match the five letters of zhǎng and five keys spell cháng, while dà has to stay
  // as it was.
  for (const key of [...Array(5).fill('删除'), 'c', 'h', 'á', 'n', 'g']) await tap(key)
  await tap('确认')
  await see('cháng dà')

  await tap('下一步')
  const firstCharacter = page.locator('#page0line1word0char0')
  const firstWord = page.locator('#page0line1word0')
  // Two quick taps beside each other are not taken for a double tap.
  const box = (await firstCharacter.boundingBox())!
  // Measured from the right edge of the first character: -4 lands inside it, +4 lands in its
  // neighbour.
  const tapBeside = (x: number) => page.touchscreen.tap(box.x + box.width + x, box.y + 5)
  await tapBeside(-4)
  await tapBeside(4)
  await expect.poll(() => firstWord.textContent()).toBe('chūn春tiān天')
  // A further tap on the second character hides it again. The first stays revealed, also after
  // going back and forward.
  await tapBeside(4)
  await expect.poll(() => firstWord.textContent()).toBe('chūn春tiān')
  await page.goBack()
  await tap('下一步')
  await expect.poll(() => firstCharacter.textContent()).toBe('春')

  const papers = await page.locator('.paper').count()
  await tap('保存题目')
  await see('保存成功')
  // The editor is closed: going on from there would store the question twice.
  await page.goBack()
  await page.getByRole('heading', { name: '看拼音写词语', exact: true }).waitFor()
  expect(currentPath()).toBe('/pages/zc/chinese/index')

  const { id, record } = wordQuestions(server.state).all().at(-1)!
  const questions = await readQuestionPdf(server, id, 0)
  const answers = await readQuestionPdf(server, id, 1)
  const both = await readQuestionPdf(server, id, 2)
  expect(both).toEqual([...questions, ...answers])
  expect(both).toHaveLength(papers)
  // The set folds equal sizes into one, so a single page of another size would fail here.
  expect(new Set(both.map(({ size }) => size))).toEqual(new Set(['210 × 297']))

  // Only the revealed character is printed.
  expect(questions[0].text).toMatch(/^看拼音写词语姓名学号成绩第一课chūn春tiān.*chángdà/)
  // 春 is left out of this pattern because it was revealed on purpose and may be printed.
  expect(questions.map(({ text }) => text).join('')).not.toMatch(/[天燕子长大银行柳树]/)
  expect(answers[0].text).toMatch(/（答案）.*天.*燕.*银.*柳/)

  const call = await callAsTeacher(server)
  const isMade = async () =>
    (await call('GET', `/user/zc/question/pdfStatus/${id}`)).data.status === 'Completed'
  expect(await isMade()).toBe(true)
  // The record goes back unchanged, and even so the finished PDF must no longer count as made.
  await call('POST', `/user/zc/question/pyWord/update/${id}`, record)
  expect(await isMade()).toBe(false)
})
