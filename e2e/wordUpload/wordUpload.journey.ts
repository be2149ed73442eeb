/*
 * Drives the app in a browser through three journeys with word work, and checks both what the page
 * shows and what the server then holds. The first gives a dictation to two classes and edits one;
 * the other two hand in photographed sheets and load the page anew midway, so that the sheets must
 * come back from the phone's storage. Each journey opens an app of its own, and the order of its
 * steps matters, since most of them act on the screen that the step before has left.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { wordWorks } from '@service/areas/words/records'
import { sampleFirstGeneration } from '@service/areas/words/samples'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { allHomework } from '@service/school/homework/homework'
import { allBatches, worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

/**
 * Held in memory, so that no picture file has to lie beside the tests.
 */
const photo = {
  name: 'sheet.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

/** To the last card. */
async function addPhoto(page: Page) {
  // With several sheets on the page each card has such a button, and the last belongs to the
  // newest sheet.
  await page.getByRole('button', { name: '添加图片' }).last().click()
  // The wait begins before the click, as the event could otherwise pass unheard. It is awaited
  // only after the click, which would never come if this line waited.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册中选取' }).click()
  await (await chooser).setFiles([photo])
}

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

  // One homework is stored for each ticked class, and the comparison below expects them in this
  // order.
  const given = allHomework(server.state).filter(({ name }) => name === '秋天的词语')
  expect(given.map(({ classId }) => classId)).toEqual([sunflowers.id, poplars.id])
  // Two cards bear this name, one for each class; only the first is edited.
  const card = page.getByRole('article').filter({ hasText: '秋天的词语' }).first()
  await card.getByRole('button', { name: '更多操作' }).click()
  await tap('编辑')
  await see(question.name)
  await type('请输入作业名称', '秋天的词语（二）')
  await tap('保存作业')
  await see('编辑成功')
  await see('秋天的词语（二）')
  const edited = allHomework(server.state).filter(({ name }) => name === '秋天的词语（二）')
  // The lengths must agree too, so this also shows that just one of the two was renamed. The count
  // of 2 is the choice 两次 from above, which has to outlast an edit of the name.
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
  /** How many pictures the phone keeps. */
  const countKept = () =>
    page.evaluate(() => localStorage.getItem('app:imgList')?.match(/imgUrl/g)?.length)
  await page
    .locator('.question', { hasText: question.name })
    .getByRole('button', { name: '上传批改' })
    .click()
  await see('听写支持语音播报')
  await remark.fill('孙依诺')
  await addPhoto(page)
  // Saving may end later than the upload, so this waits for the storage before the page is left.
  // While nothing is kept the count is undefined, not 0.
  await expect.poll(countKept).toBe(1)

  // Another question begins a stack of its own: these sheets are not about its words.
  const address = page.url()
  await page.goto(address.replace(question.id, sampleWordQuestions(server).seaside.id))
  await remark.fill('另一道题')
  // The second stack has to be stored as well, or coming back would not show that the two are kept
  // apart.
  await expect
    .poll(() => page.evaluate(() => JSON.stringify(localStorage).includes('另一道题')))
    .toBe(true)
  // Loads the first question's page afresh, so the sheet offered by 继续编辑 can only be the stored
  // one.
  await page.goto(address)
  await tap('继续编辑')
  // The second sheet has no picture yet, so the first attempt to submit is refused with a message
  // naming sheet 2.
  await page.getByRole('button', { name: /添加下一份/ }).click()
  await tap('确认提交')
  await see('当前第2篇未上传图片，如果不需要请删除')
  await tap('知道啦')
  await remark.last().fill('罗亦凡')
  await addPhoto(page)
  await expect.poll(countKept).toBe(2)
  await tap('确认提交')
  await see('已提交，请等待批改结束通知~')
  await seeTab('首页')
  const { id: batchId, details } = allBatches(server.state).all().at(-1)!
  expect(details).toMatchObject({ questionId: question.id, correctType: 'DictationV2' })
  // The names show that both sheets reached one batch in their order, and that the remark about
  // the other question stayed out.
  const sheets = worksIn(server.state, wordWorks, { batchId })
  expect(sheets.map(({ name }) => name)).toEqual(['孙依诺', '罗亦凡'])
})

it('adds a sheet to the latest batch of a question, also when the first reply is lost', async () => {
  const { page, server, see, tap, allowErrors, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/zc/chinese/index',
  })
  // The reply that is cut below makes the browser log this message.
  allowErrors(/Failed to load resource/)
  const { batch, homework } = sampleFirstGeneration(server)
  const question = page.locator('.question', { hasText: homework.name })
  await question.getByRole('button', { name: '上传批改' }).click()
  await see('检查到最近的批次，是否继续添加')
  expect(await page.getByRole('button', { name: '提交', exact: true }).isDisabled()).toBe(true)
  await addPhoto(page)
  await expect
    .poll(() => page.evaluate(() => localStorage.getItem('app:imgList')?.includes('imgUrl')))
    .toBe(true)
  await page.reload()
  await tap('继续编辑')
  // With the jobs held back, the sheet is still 批改中 when the record page is looked at.
  server.clock.holdJobs()
  // The service takes the sheet, but the phone doesn't hear of it.
  server.faults.add({ path: /zcSubmit$/, kind: 'cut', times: 1 })
  await tap('提交')
  await see('可能已经提交批改，请先查看批改状态')
  await tap('知道啦')
  // The fault held for one request, so this attempt can get through, but the app first asks
  // whether the sheet has already arrived.
  await tap('提交')
  await tap('没有找到，再次提交')
  await see('提交成功')
  expect(currentPath()).toBe('/pages/zc/chinese/correctRecord/index')
  await see('批改中')
  // Counts the works of the whole batch after both attempts, so the number also depends on how
  // many the sample batch starts with.
  expect(worksIn(server.state, wordWorks, { batchId: batch.id })).toHaveLength(4)
})
