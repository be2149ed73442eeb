import { expect, it } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { wordWorks } from '@service/areas/words/records'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { allHomework } from '@service/school/homework/homework'
import { allBatches, worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

const photo = (name: string) => ({
  name: `${name}.png`,
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
})

it('gives a dictation to two classes, and edits that of one', async () => {
  const { page, server, see, seeTab, tap, type } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/class/zcHomework/index?zcType=Dictation&correctType=DictationV2',
  })
  const { sunflowers, poplars } = sampleClasses(server)
  const question = sampleWordQuestions(server).harvest
  await tap('关联题目')
  await tap(question.name)
  await type('请输入作业名称', '秋天的词语')
  for (const { name } of [sunflowers, poplars]) {
    await page.getByRole('checkbox', { name }).click()
  }
  await tap('展开')
  await page.getByText('读词次数').click()
  await page.getByRole('radio', { name: '两次' }).click()
  await tap('发布作业')
  await see('创建成功')
  await seeTab('作业')

  const given = allHomework(server.state).filter(({ name }) => name === '秋天的词语')
  expect(given.map(({ classId }) => classId)).toEqual([sunflowers.id, poplars.id])
  const card = page.getByRole('article').filter({ hasText: '秋天的词语' }).first()
  await card.getByRole('button', { name: '更多操作' }).click()
  await tap('编辑')
  await see(question.name)
  await type('请输入作业名称', '秋天的词语（二）')
  await tap('保存作业')
  await see('编辑成功')
  await see('秋天的词语（二）')
  const edited = allHomework(server.state).filter(({ name }) => name === '秋天的词语（二）')
  expect(edited).toMatchObject([
    {
      details: { correctType: 'DictationV2', questionId: question.id },
      settings: { broadcastSettings: { readWordCount: 2 } },
    },
  ])
})

it('grades a free stack that a closed app has kept', async () => {
  const { page, server, see, seeTab, tap } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/index/ZcQuestionPage/index?zcType=Dictation',
  })
  const question = sampleWordQuestions(server).harvest
  const remark = page.getByPlaceholder('备注（选填，如学生姓名）')
  async function addPhoto() {
    await page.getByRole('button', { name: '添加图片' }).last().click()
    const chooser = page.waitForEvent('filechooser')
    await tap('从相册中选取')
    await (await chooser).setFiles([photo('sheet')])
  }
  await page
    .locator('.question', { hasText: question.name })
    .getByRole('button', { name: '上传批改' })
    .click()
  await see('听写支持语音播报')
  await remark.fill('孙依诺')
  await addPhoto()
  await tap('删除第1张图片')
  await addPhoto()
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('app:imgList')))
    .toContain('imgUrl')

  await page.reload()
  await tap('确定')
  await page.getByRole('button', { name: /添加下一份/ }).click()
  await tap('确认提交')
  await see('当前第2篇未上传图片，如果不需要请删除')
  await tap('知道啦')
  await remark.last().fill('罗亦凡')
  await addPhoto()
  await page.getByRole('button', { name: '第1张图片', exact: true }).nth(1).waitFor()
  await expect
    .poll(async () => {
      await tap('确认提交')
      return page.getByText('已提交，请等待批改结束通知~').count()
    })
    .toBe(1)
  await seeTab('首页')
  const { id: batchId, details } = allBatches(server.state).all().at(-1)!
  expect(details).toMatchObject({ questionId: question.id, correctType: 'DictationV2' })
  const sheets = worksIn(server.state, wordWorks, { batchId })
  expect(sheets.map(({ name }) => name)).toEqual(['孙依诺', '罗亦凡'])
})
