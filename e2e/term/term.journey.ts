/*
 * Plays a teacher's whole term as one test: she signs up by code, creates a class, publishes eight
 * tasks, corrects and regrades essays, exports a table and hands the class to a colleague. Each
 * part builds on the data of those before, so their order matters. Publishing and correcting go
 * through the browser, while the pupils' work comes in by direct calls to the service with her
 * token. The expected counts stand in one table, with which the cards of both teachers are
 * compared.
 */
import { utils, write } from '@e965/xlsx'
import { createCanvas } from '@napi-rs/canvas'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { storeFile } from '@service/core/storage'
import { classes, pupilsOf } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { hashPassword } from '@service/school/passwords'
import { gradingsPerDay } from '@service/school/quota'
import { newTeacher } from '@service/school/samples'
import { addTeacher } from '@service/school/teachers'
import { callAsTeacher, callService } from '@service/testing'
import { openApp, openPhone } from '@e2e/support/harness'
import { readOpenedTable } from '@e2e/support/openedTable'
import { signInByCode } from '@e2e/support/signInByCode'

const phone = '13900000001'
const roster = ['安可', '白露', '陈曦', '丁一']
/** The tile, the field for the name, the name, the button; and what leads back to the list. */
const forms = [
  ['布置听写', '请输入作业名称', '第一课听写', '发布作业'],
  ['AI批改作业', '请输入作业标题', '第一单元练习', '发布', '点击查看作业'],
  ['普通作业', '请输入作业名称', '阳台上的植物', '发布', '点击查看作业'],
  ['打卡', '请输入打卡名称', '晨读打卡', '发布', '返回'],
  ['扫码作业', '请输入作业名称', '朗读第五课', '发布作业'],
]
/** How many of the pupils, on the card of each task. */
const submitted = {
  期末考试: '0/4',
  班级评语: '4/4',
  朗读第五课: '1/4',
  晨读打卡: '3/4',
  阳台上的植物: '3/4',
  第一单元练习: '3/4',
  第一课听写: '3/4',
  难忘的周末: '3/4',
}
/**
 * One row for each pupil under the head, with 90 for 安可 up to 93 for 丁一; four rows make the '共4条'
 * that the import reports.
 */
const scores = [['学生姓名', '语文'], ...roster.map((name, index) => [name, 90 + index])]

function spreadsheet(rows: unknown[][]) {
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet(rows))
  const buffer: Buffer = write(book, { type: 'buffer', bookType: 'xlsx' })
  return { name: '期末.xlsx', mimeType: '', buffer }
}

/** What the cards on the screen count, by the name of the task. */
async function counts(page: Page) {
  // This reads what is there without waiting, so callers poll or wait for a card first.
  const cards = await page.getByRole('article').filter({ visible: true }).allInnerTexts()
  return Object.fromEntries(
    cards.flatMap((card) => {
      // Skips a fraction of days. In '3/21天' the `\d*` also stops the match from falling back to
      // '3/2', which is followed by '1天'. Blanks are dropped: '3 / 4' gives '3/4'.
      const count = /(\d+)\s*\/\s*(\d+)(?!\d*天)/.exec(card)
      return count ? [[card.split('\n')[0], `${count[1]}/${count[2]}`]] : []
    }),
  )
}

it('a term: a new teacher gives her class everything, and hands it over', async () => {
  const app = await openApp({ seed: 'empty', device: 'android,wechat', clockSpeed: 30 })
  const { page, server, tap, type, see, openTab } = app
  const chooseClass = () => page.getByRole('checkbox', { name: /萤火虫中队/ }).click()
  // Every card of a list is on the screen.
  await page.setViewportSize({ width: 390, height: 2400 })
  // The notices of finished gradings would cover the top bar.
  const closeNotice = page.getByRole('button', { name: '关闭通知' })
  // Clicks inside the page, on all the notices there are at that moment. A normal click would wait
  // for a single button that can be reached, and fail with two.
  const closeNotices = () =>
    closeNotice.evaluateAll((buttons) =>
      buttons.forEach((button) => (button as HTMLElement).click()),
    )
  // Without `noWaitAfter`, Playwright would wait for the notices to be gone before it went on, and
  // a new one could keep it waiting.
  await page.addLocatorHandler(closeNotice, closeNotices, { noWaitAfter: true })
  await see('我们将为您定制专属工作台~')
  await tap('确定')
  await signInByCode(app, phone)
  await see('Hi，欢迎来到')

  await openTab('作业')
  await tap('发布')
  await tap('布置作文')
  await tap('创建班级')
  await tap('点击选择年级')
  await tap('四年级')
  await page.getByRole('dialog', { name: '选择年级' }).getByRole('button', { name: '确定' }).click()
  await page.getByLabel('班级名称').fill('萤火虫中队')
  await page.getByLabel('添加学生').fill(roster.join('\n'))
  await tap('确定')
  await chooseClass()
  await type('请输入作文名称(不会对批改有影响)', '难忘的周末')
  await tap('创建作业')
  await tap('我已了解，前往作业详情')
  await see('全部(4)')
  await tap('返回')

  // The fifth entry is missing where publishing needs no further tap before the tab can be opened.
  for (const [tile, field, name, button, leave] of forms) {
    await tap('发布')
    await tap(tile)
    await type(field, name)
    await chooseClass()
    await tap(button)
    if (leave) await tap(leave)
    await openTab('作业')
  }
  await tap('发布')
  await tap('班级评语')
  // The comments are written in a frame of their own, which the page's locators don't reach into.
  await page.frameLocator('iframe').getByRole('button', { name: '查看写好的评语' }).click()
  await tap('确认发布并分享')
  await tap('关闭')

  await tap('发布')
  await tap('成绩单')
  await page.getByRole('radio', { name: /萤火虫中队/ }).click()
  await tap('下一步')
  await page.getByRole('button', { name: '上传成绩 Excel' }).click()
  await page.getByRole('button', { name: '前往微信聊天中选择文件' }).click()
  // The wait starts before the tap, since the event could otherwise pass unheard. It is awaited
  // after the tap, which causes it.
  const chooser = page.waitForEvent('filechooser')
  await tap('选择文件')
  await (await chooser).setFiles(spreadsheet(scores))
  await see('导入成功，共4条')
  await tap('下一步')
  await type('请输入考试名称', '期末考试')
  await tap('完成并发布成绩')
  await tap('查看成绩单')
  await see('未读家长 (4)')
  await page.goBack()

  // The teacher hands in what is on paper; the rest comes from the pupils themselves.
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('app:token')!))
  // With the token from the page's storage, the service takes these calls as coming from the
  // teacher who is signed in there.
  const call = (path: string, body?: object, method = 'POST') =>
    callService(server)(method, path, { token, body })
  // The creator's id is kept for the end, when she is removed from the class.
  const [{ id: classId, joinCode, creatorId }] = classes(server.state).all()
  const pupils = pupilsOf(server.state, classId)
  const photo = createCanvas(300, 400).toBuffer('image/jpeg')
  const userImgAnswerList = [{ imgUrl: storeFile(server, photo, 'jpg') }]
  // Three of the four pupils hand in, hence the '3/4' on these cards. The fourth stays without
  // work, so the cards also show that the total isn't just the number of works.
  const works = (name: string) => {
    const homeworkId = allHomework(server.state).find((task) => task.name === name)!.id
    return pupils
      .slice(0, 3)
      .map(({ id: studentId }) => ({ homeworkId, studentId, userImgAnswerList }))
  }
  const handIn = '/user/homework/submit/batch'
  await call(handIn, { type: 'ZW', zwList: works('难忘的周末') })
  await call(handIn, { type: 'ZC', zcList: works('第一课听写') })
  await call(handIn, { type: 'SMART', smartList: works('第一单元练习') })
  // This grading belongs to no homework and no class: it is absent from the homework tab, counts
  // as '1/1' on the home tab, and stays with her when the class has gone.
  await call('/user/smartGrading/submit/batch', { list: [{ name: '', userImgAnswerList }] })
  // One pupil's work is enough here, hence '1/4'.
  await call('/user/scanHomework/register', works('朗读第五课')[0])

  // She corrects a score, and has another essay graded without a comment.
  const cell = (name: string) => page.locator('.class-overview .pupil-cell', { hasText: name })
  await page.getByRole('article').filter({ hasText: '难忘的周末' }).click()
  // The filter makes the click wait until the service has graded this essay.
  await cell('安可').filter({ hasText: '已批改' }).click()
  await tap('编辑分数或评级')
  await type('分数', '29.5')
  await tap('确定')
  await see('保存成功')
  await tap('批改/导出设置')
  // Switched off after all three essays were handed in, so that a missing comment later shows
  // which essay was graded again.
  await page.getByRole('switch', { name: '老师总评' }).click()
  await see('保存成功')
  await page.goBack()
  await page.goBack()
  await tap('一键重批')
  // The selection starts out full and this clears it, so that the next tap leaves 白露 alone
  // selected.
  await page.getByRole('checkbox', { name: '全选' }).click()
  await page.getByRole('checkbox', { name: '白露' }).click()
  // Holds the service's jobs, or the grading could finish before '批改中' has been seen. Calling the
  // result lets them run.
  const grade = server.clock.holdJobs()
  await tap('确认重批')
  await tap('确定')
  await cell('白露').filter({ hasText: '批改中' }).waitFor()
  grade()
  await cell('白露').filter({ hasText: '已批改' }).waitFor()

  await tap('导出')
  await page.getByRole('button', { name: /^导出成绩 Excel/ }).click()
  await tap('保存配置并导出')
  const [head, ...rows] = await readOpenedTable(page, /作文批改结果\.xlsx$/)
  // Finds the column by its title, so the order of columns in the export doesn't matter. The
  // fourth pupil has no essay and is left out.
  const column = (name: string) => rows.slice(0, 3).map((row) => row[head.indexOf(name)])
  expect(column('姓名')).toEqual(roster.slice(0, 3))
  expect(column('分数')[0]).toBe(29.5)
  // Only the second essay was graded after the switch went off, so it alone lacks a comment. The
  // other two keep theirs.
  expect(column('总评').map(Boolean)).toEqual([true, false, true])
  await tap('关闭')
  await page.goBack()

  for (const [name, label] of [
    ['第一课听写', '已批改'],
    ['第一单元练习', '实交人数'],
  ]) {
    await page.getByRole('article').filter({ hasText: name }).click()
    await tap('学情分析报告')
    // The figure and its label are one text, such as '3已批改'; the anchors keep '13' from passing
    // for '3'.
    await page.locator('dl > div', { hasText: new RegExp(`^3\\s*${label}$`) }).waitFor()
    await page.goBack()
    await page.goBack()
  }

  // These cards have heard of it from their pages; the others change at the service.
  const { 难忘的周末, 第一课听写, 第一单元练习 } = submitted
  // A match of these three is enough here, as the other cards may still show old counts.
  await expect.poll(() => counts(page)).toMatchObject({ 难忘的周末, 第一课听写, 第一单元练习 })
  // The counts come from a fresh load at each try. Waiting for a card first keeps an empty list
  // from being read.
  const reload = async () => {
    await page.reload()
    await see('难忘的周末')
    return counts(page)
  }
  // Equality, unlike the match above, also fails on a card too many.
  await expect.poll(reload).toEqual(submitted)
  await openTab('首页')
  await expect.poll(() => counts(page)).toEqual({ ...submitted, AI批改作业: '1/1' })
  await openTab('我的')
  // Eleven gradings are gone: three pupils in each of three tasks, one without homework, and one
  // repeated. The score corrected by hand costs none.
  await see(`${gradingsPerDay - 3 * 3 - 1 - 1}次`)

  // A colleague helps, and then takes over.
  const { id: heirId } = addTeacher(server.state, {
    ...newTeacher,
    password: hashPassword(newTeacher.password),
    identity: { stage: 'PRIMARY', subject: 'Math', role: 'TEACHER' },
  })
  const callAsHeir = await callAsTeacher(server, newTeacher)
  // The class's join code serves as the password by which a colleague enters.
  await callAsHeir('POST', '/user/class/teacher/joinByPassword', {
    password: joinCode,
    subject: 'Math',
  })
  const heir = await openPhone(server.url, { teacher: newTeacher })
  await heir.page.setViewportSize({ width: 390, height: 2400 })
  // The colleague sees the eight tasks of the class, but not the grading that belongs to no class.
  await expect.poll(() => counts(heir.page)).toEqual(submitted)
  // Run twice on the same card: refused while she is a colleague, accepted once the class is hers.
  const deleteScan = async () => {
    const card = heir.page.getByRole('article').filter({ hasText: '朗读第五课' })
    await card.getByRole('button', { name: '更多操作' }).click()
    await heir.tap('删除')
    await heir.tap('确定')
  }
  await deleteScan()
  await heir.see('协同教师无法进行此操作')
  await call('/user/class/teacher/transfer', { classId, targetUserId: heirId, dataTypes: [0, 2] })
  // Still called with the first teacher's token: she takes herself out, after the transfer has
  // given the class a new owner.
  await call(`/user/class/teacher/${classId}/${creatorId}`, undefined, 'DELETE')
  await deleteScan()
  await heir.see('删除成功')

  await page.reload()
  await openTab('首页')
  // With the class gone from her lists, what remains is the grading that never belonged to it.
  await expect.poll(() => counts(page)).toEqual({ AI批改作业: '1/1' })
})
