/*
 * Tests the homework editor when publishing to two classes, resuming a draft, losing the reply to
 * a publish request and resuming an edit of homework that has changed meanwhile. A reload stands
 * for the app being closed, and faults or a moved clock on the server create the awkward timing.
 * What the server stores is compared with what was typed, so a success message alone isn't enough.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { day, localTime } from '@service/core/clock'
import { allHomework } from '@service/school/homework/homework'
import { openApp } from '@e2e/support/harness'

const path = '/pages/homework/smart/index'

const photo = {
  name: 'task.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

/**
 * Returns once the file is handed to the page, not once it is uploaded; a caller that needs the
 * upload has to wait for it.
 */
async function attachPhoto(page: Page) {
  await page.getByRole('button', { name: '拍照' }).click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册中选取' }).click()
  await (await chooser).setFiles([photo])
}

it('gives two classes homework with a reference answer and a picture, and edits that of one', async () => {
  const { page, server, see, tap, type } = await openApp({ teacher: sampleTeacher, path })
  const { sunflowers, poplars } = sampleClasses(server)
  const { open } = sampleSmartHomework(server)
  await type('请输入作业标题', '第四单元练习')
  await type('请写任务要求', '先审题，再动笔。')
  // No class is chosen yet, so this attempt must end in a request for one and keep the text typed
  // so far.
  await tap('发布')
  await see('请选择布置班级')
  for (const { name } of [sunflowers, poplars]) {
    await page.getByRole('checkbox', { name }).click()
  }

  await tap('参考答案')
  await tap(open.name)
  await see('前往修改内容')
  await page.getByRole('switch', { name: '提交截止时间' }).click()

  // The picture is still on its way: publishing waits for it.
  const release = server.faults.hold(/^\/storage\/$/)
  await attachPhoto(page)
  await tap('发布')
  await see('发布中...')
  // Only now can the upload finish. The picture among the stored details below shows that
  // publishing really waited.
  release()
  await see('发布成功')
  await see(`分享到${sunflowers.name}`)

  const given = allHomework(server.state).filter(({ name }) => name === '第四单元练习')
  // Each class gets a homework of its own, in the order in which the classes were ticked.
  expect(given.map(({ classId }) => classId)).toEqual([sunflowers.id, poplars.id])
  expect(given[0].details).toMatchObject({
    description: '先审题，再动笔。',
    questionId: open.details.questionId,
    attachFiles: [{ type: 'IMAGE' }],
  })

  await tap('点击查看作业')
  const card = page.getByRole('article').filter({ hasText: '第四单元练习' }).first()
  await card.getByRole('button', { name: '更多操作' }).click()
  await tap('编辑')
  await type('请输入作业标题', '第四单元练习（二）')
  await tap('保存')
  await see('保存成功')
  await see('第四单元练习（二）')
  const edited = allHomework(server.state).filter(({ name }) => name === '第四单元练习（二）')
  // The list must have exactly one entry, as the edit may not reach the other class's homework.
  expect(edited).toMatchObject([{ deadline: given[0].deadline, details: given[0].details }])
})

it('offers a saved draft after the app was closed, and brings back what was typed since', async () => {
  const { page, server, see, tap, type } = await openApp({ teacher: sampleTeacher, path })
  const { poplars } = sampleClasses(server)
  const requirement = page.getByPlaceholder('请写任务要求')
  await type('请写任务要求', '背诵第三段')
  await page.getByRole('checkbox', { name: poplars.name }).click()
  await tap('存草稿')
  await see('草稿已保存')

  await page.reload()
  await see('发现草稿')
  await tap('使用草稿')
  await expect.poll(() => requirement.inputValue()).toBe('背诵第三段')
  await page.getByRole('checkbox', { name: poplars.name, checked: true }).waitFor()
  // From here the page is ahead of the saved draft, which lacks the words about the parents'
  // signature. The next reload must bring back this longer text and not the draft.
  await requirement.fill('背诵第三段，家长签字')

  await page.reload()
  await see('已恢复上次没有保存的修改')
  await expect.poll(() => requirement.inputValue()).toBe('背诵第三段，家长签字')

  await tap('发布')
  await see('发布成功')
  expect(allHomework(server.state).all().at(-1)).toMatchObject({
    classId: poplars.id,
    details: { description: '背诵第三段，家长签字' },
  })
  // After publishing, a new visit must start afresh: a ticked class would mean that the draft or
  // the unsaved changes had come back.
  await page.goto(new URL(path, page.url()).href)
  await page.getByRole('checkbox', { name: poplars.name, checked: false }).waitFor()
})

it('publishes no homework twice when the app closes before the reply', async () => {
  const { page, server, see, tap, type } = await openApp({ teacher: sampleTeacher, path })
  // A function, because each call has to filter the current state for `expect.poll` to see a
  // change.
  const published = () => allHomework(server.state).filter(({ name }) => name === '口算练习')
  await type('请输入作业标题', '口算练习')
  await page.getByRole('checkbox', { name: sampleClasses(server).poplars.name }).click()
  await tap('存草稿')
  // The service stores the homework, as the poll below sees, but the reply takes 60 seconds and so
  // comes too late for the page that asked.
  server.faults.add({ path: /create\/smart/, kind: 'late', delay: 60_000, times: 1 })
  await tap('发布')
  // The reload has to wait for this, or the request might never have got through, which is a
  // different case.
  await expect.poll(published).toHaveLength(1)

  await page.reload()
  await see('请先到作业列表查看')
  await tap('已提交，不用恢复')
  const title = page.getByPlaceholder('请输入作业标题')
  // The field holds a title ending in 任务 in place of the submitted 口算练习. The second reload checks
  // that the old one doesn't return later.
  await expect.poll(() => title.inputValue()).toMatch(/任务$/)
  await page.reload()
  await expect.poll(() => title.inputValue()).toMatch(/任务$/)
  expect(published()).toHaveLength(1)
})

it('puts an interrupted edit into the homework as it is by then', async () => {
  const { page, server, see, tap } = await openApp({ teacher: sampleTeacher })
  const { open } = sampleSmartHomework(server)
  // Keeps the original function. The replacement below calls it, and would call itself without end
  // if it went through `server.clock.now`.
  const { now } = server.clock
  // Publication lies one day ahead when the edit begins. Moving the clock by two days passes it,
  // while the new deadline at five days is still to come.
  open.publishTime = localTime(now() + day)
  await page.goto(`${server.url}${path}?homeworkId=${open.id}`)
  const title = page.getByPlaceholder('请输入作业标题')
  await title.fill('观潮（一）')
  await page.reload()
  await see('已恢复上次没有保存的修改')

  // A colleague gives it more time; then it is published.
  open.deadline = localTime(now() + 5 * day)
  server.clock.now = () => now() + 2 * day
  await page.reload()
  await see('已恢复上次没有保存的修改')
  // Taken before saving, since `open` is changed by the service and would otherwise be compared
  // with itself.
  const { publishTime, deadline } = open
  await tap('保存')
  await see('保存成功')
  // Only the name may come from the interrupted edit; the colleague's deadline has to survive it.
  expect(open).toMatchObject({ name: '观潮（一）', publishTime, deadline })

  // Both have changed the name.
  await page.goto(`${server.url}${path}?homeworkId=${open.id}`)
  await title.fill('观潮（三）')
  // Both names now differ from 观潮（一）, with which this edit began. The page can't settle that
  // alone: it keeps the typed name and asks the teacher to check.
  open.name = '观潮（二）'
  await page.reload()
  await see('内容已有更新，请核对')
  expect(await title.inputValue()).toBe('观潮（三）')
})
