/*
 * Takes word lists from typing or a textbook unit through to what the server stores and prints.
 * The first two tests compare the stored record, found as the newest question or as the sample
 * itself. The third reads the finished PDFs back and compares their text and page count with the
 * sheet on screen.
 */
import { expect, it } from 'vitest'
import type { EnDictationQuestion } from '@/api/words/wordQuestions'
import { openApp } from '@e2e/support/harness'
import { readQuestionPdf } from '@e2e/support/questionPdfs'
import { wordQuestions } from '@service/areas/wordQuestions/records'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'

/**
 * Takes the last stored question, so call it after saving; with none stored it gives undefined
 * despite the `!`.
 */
const newestQuestion = ({ state }: LocalServer) => wordQuestions(state).all().at(-1)!

it('makes a dictation of typed words and of a textbook unit', async () => {
  const { server, page, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/english/wordSelect?type=EnDictation',
  })
  server.faults.add({ path: '/wordInfo', kind: 'refuse', msg: '词典正在更新', times: 1 })
  await type('单词', 'teacher\nsnowdrop')
  await tap('确定')
  await see('词典正在更新')

  // What was typed is still there, and comes along.
  await tap('从教材导入')
  await tap('开始选择单元')
  await page.getByRole('checkbox', { name: 'Unit 3 Colours' }).click()
  await page.getByRole('button', { name: '确定', exact: true }).last().click()
  // Two typed words and seven of the unit make nine. Unticking black below leaves eight, the
  // number in the stored list.
  await see('已选9词')

  await tap('修改snowdrop')
  await type('请输入中文', '雪花莲')
  await tap('确定')
  await page.getByRole('checkbox', { name: 'black' }).click()
  await type('请输入题目名称', '颜色')
  await tap('确认')
  await see('保存成功')

  const { name, record } = newestQuestion(server)
  expect(name).toBe('颜色')
  const { engWordList } = record as EnDictationQuestion
  expect(engWordList.map(({ word }) => word).join(' ')).toBe(
    'teacher snowdrop red green yellow blue white orange',
  )
  expect(engWordList[1].chinese).toBe('雪花莲')
})

it('gives a stored dictation other words', async () => {
  const { server, page, tap, see } = await openApp({ teacher: sampleTeacher })
  const { fruits } = sampleWordQuestions(server)
  await page.goto(`${server.url}/pages/zc/english/dictation/index?quesId=${fruits.id}`)
  const words = page.getByLabel('单词', { exact: true })
  await expect.poll(() => words.inputValue()).toBe('apple\nbanana\ngrape\norange\npear\npeach')
  await words.fill('spring flower')
  // The space becomes a line break, so `spring flower` counts as two words, not as one phrase.
  await tap('一键空格转换行')
  await tap('下一步')
  await see('已选2词')
  await tap('确认')
  await see('保存成功')
  // `fruits` was fetched before the edit, so this relies on the stored record being changed in
  // place; its name stays as it was.
  expect(fruits).toMatchObject({
    name: '水果单词',
    record: { engWordList: [{ chinese: '春天' }, { chinese: '花' }] },
  })
})

it('makes a translation sheet, changes it, and prints no answer with the questions', async () => {
  const { server, page, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/english/wordSelect?type=EnTranslation',
  })
  await tap('从教材导入')
  await tap('开始选择单元')
  await page.getByRole('checkbox', { name: '全选' }).last().click()
  await page.getByRole('button', { name: '确定', exact: true }).last().click()
  await tap('确认')
  await see('早上好')
  // The phone may close the app before anything was changed on the sheet.
  await page.reload()
  await see('早上好')
  await tap('两栏表格')
  await tap('保存')
  await see('保存成功')
  // The step before doesn't offer its words again.
  const left = await page.evaluate(() => Object.keys(localStorage).join())
  expect(left).not.toContain('translationWords')

  await page.getByLabel('更多操作').first().click()
  await tap('编辑')
  await tap('删除hello')
  await tap('确定')
  await see('已选42词')
  await tap('确认')
  // The count on the next line doesn't wait, so the sheet must be drawn first.
  await page.locator('#page0 #Text0index1').waitFor()
  const papers = await page.locator('.paper').count()
  await tap('保存')
  await see('保存成功')

  const { id } = newestQuestion(server)
  const questions = await readQuestionPdf(server, id, 0)
  const answers = await readQuestionPdf(server, id, 1)
  const both = await readQuestionPdf(server, id, 2)
  // PDF 0 holds the questions, 1 the answers and 2 both in that order, so its pages equal those of
  // the other two joined.
  expect(both).toEqual([...questions, ...answers])
  expect(both).toHaveLength(papers)
  expect(new Set(both.map(({ size }) => size))).toEqual(new Set(['210 × 297']))

  // With hello gone, 早上好 is number 1, and the 42 words left end with number 42 on page 2.
  expect(questions[0].text).toMatch(/^第一课英语英汉互译姓名学号成绩序号中文英义1早上好2名字/)
  expect(questions[1].text).toMatch(/42多少.*第2页$/)
  // No Latin letter may appear, as one would give away part of an English answer.
  expect(questions.map(({ text }) => text).join('')).not.toMatch(/[a-z]/i)
  expect(answers[0].text).toMatch(/^第一课英语英汉互译（答案）.*1早上好goodmorning2名字n.namen./)
})
