/*
 * Checks the home page through the browser, with the local server of each opened app as the second
 * witness. The tests cover the newcomer's choice of stage and subject, the tiles, web pages in a
 * frame, submitting an essay, refreshing, signing in on a computer, activities and the header.
 * Many of them change the server first, by a fault or by a switch in its state, and then reload or
 * pull, because the page has to ask again before it can show the change.
 */
import { expect, it } from 'vitest'
import { computerTickets } from '@service/areas/account/computerSignInRoutes'
import { essays } from '@service/areas/essays/records'
import { marketing } from '@service/areas/home/marketingRoutes'
import { newTeacher, sampleTeacher } from '@service/school/samples'
import { teachers } from '@service/school/teachers'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'

it('asks a newcomer what she teaches, and tailors itself to it', async () => {
  const { page, server, tap, see, openTab } = await openApp({ teacher: newTeacher })
  await see('我们将为您定制专属工作台~')
  // The next tap picks a stage straight away, so the question must still be answerable after going
  // back.
  await page.goBack()
  await tap('初中')
  // The subjects follow the stage: 物理 appears under 初中, and the choice is then changed to 小学
  // before anything is confirmed.
  await page.getByRole('button', { name: '物理' }).waitFor()
  await tap('小学')
  await tap('英语')
  await tap('确定')

  await see('英语老师')
  await page.getByRole('button', { name: '英语作文', exact: true }).waitFor()
  const [teacher] = teachers(server.state).filter(({ phone }) => phone === newTeacher.phone)
  expect(teacher.identity).toEqual({ stage: 'PRIMARY', subject: 'English', role: 'TEACHER' })

  // At the next start the tiles wait neither for the subjects' names nor for the identity's save.
  const answer = server.faults.hold(/identify/)
  await page.reload()
  await page.getByRole('button', { name: '英语作文', exact: true }).waitFor()
  await page.getByRole('button', { name: '老师', exact: true }).waitFor()
  // Releases the held answers only after both buttons have been found, so the page must have drawn
  // them from what it had stored. The subject's name may come later.
  answer()
  await see('英语老师')
  await openTab('我的')
})

it('stands by a stored identity whose subjects fail to load', async () => {
  const { page, server, tap, see, allowErrors } = await openApp({ teacher: sampleTeacher })
  await see('语文老师')
  allowErrors(/获取学科失败/)
  // The pattern covers the subjects alone; other identity requests are still answered.
  server.faults.add({ path: /identify\/subjects/, kind: 'refuse' })
  await page.reload()
  await tap('老师')
  await see('加载失败')
  server.faults.clear()
  await tap('重试')
  await see('选择学科')
})

it('saves no subject that a newcomer could not see, and lets her go on without one', async () => {
  // Starts on the help page, so that the faults are in place before the home page is opened and
  // asks for stages and subjects.
  const { page, server, tap, see, allowErrors } = await openApp({
    teacher: newTeacher,
    path: '/pages/index/help/index',
  })
  allowErrors(/获取学科失败|获取学段失败/)
  server.faults.add({ path: /identify\/(stages|subjects)/, kind: 'refuse' })
  await page.goto(server.url)
  await see('我们将为您定制专属工作台~')
  await see('加载失败')
  // With nothing loaded there is nothing to choose, so confirming has to be impossible.
  expect(await page.getByRole('button', { name: '确定' }).isDisabled()).toBe(true)
  await page.goBack()
  server.faults.clear()
  // The question can be opened again from the page, and the stages then load without a restart.
  await tap('选择身份')
  await tap('初中')
})

it('opens a tile once, however often it is tapped', async () => {
  const { page, see, seeTab, currentPath, tap } = await openApp({ teacher: sampleTeacher })
  // If the second tap opened the page once more, going back once would end on the first copy and
  // not on 首页.
  await page.getByRole('button', { name: '作文批改', exact: true }).dblclick()
  await see('提交作文')
  await page.goBack()
  await seeTab('首页')
  await tap('使用指南')
  const guide = page.frameLocator('iframe').getByRole('heading').first()
  await guide.waitFor()
  expect(currentPath()).toBe('/pages/h5/h5')
})

it('names the host of a strange web page, and gives no page that a link opens the session', async () => {
  const { page, server } = await openApp({ teacher: sampleTeacher })
  const bar = page.locator('.nav-bar')
  const strange = server.url.replace('localhost', '127.0.0.1')
  for (const [site, title] of [
    [strange, new URL(strange).host],
    [server.url, 'Gradwyn'],
  ]) {
    const address = `${site}/h5/tools/timer`
    await page.goto(`${server.url}/pages/h5/h5?toUrl=${encodeURIComponent(address)}`)
    await bar.getByText(title, { exact: true }).waitFor()
    // An exact match, so a session added to the address would fail it, even for the app's own
    // server.
    expect(await page.locator('iframe').getAttribute('src')).toBe(address)
  }
})

it('submits an essay from "创建"', async () => {
  const { tap, type, see, seeTab, server } = await openApp({ teacher: sampleTeacher })
  // The samples already contain essays, so the test compares sizes: one submission must add
  // exactly one.
  const before = essays(server.state).size
  await tap('创建')
  await tap('英语作文')
  await tap('文字上传')
  await type('请输入或者粘贴作文内容，确定后自动上传生成的作文图片', 'My mother grows roses.')
  await tap('确定')
  await see('上传成功')
  await tap('提交作文')
  await tap('五年级')
  await tap('确认提交')
  await see('作文已提交，请等待批改结束通知~')
  await seeTab('首页')
  expect(essays(server.state).size).toBe(before + 1)
})

it('says whether a pull-down refresh has succeeded', async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher })
  const finger = await fingerOn(page)
  // Drags from a text near the top of the list, 250 pixels down, and lets go. The refresh is
  // judged by the message that follows.
  const pull = async () => {
    await finger.press(page.getByText('任务', { exact: true }))
    await finger.moveBy(0, 250)
    await finger.lift()
  }
  await page.getByRole('button', { name: '作文批改', exact: true }).waitFor()
  await pull()
  await see('刷新成功')

  // The server's own message must reach the teacher in place of 刷新成功.
  server.faults.add({ path: /classTool/, kind: 'refuse', msg: '系统维护中' })
  await pull()
  await see('系统维护中')
  // A failed refresh keeps the previous content.
  await tap('创建')
  await see('班级评语')
})

it.each([
  { who: 'a teacher who is signed in', teacher: sampleTeacher },
  { who: 'a teacher who verifies her phone number first', teacher: undefined },
])('signs $who in on a computer, but only when she says so', async ({ teacher }) => {
  const { page, server, tap, see } = await openApp({ teacher, device: 'android,wechat' })
  if (!teacher) await tap('确定')
  const path = '/xcx/api/user/auth/login/computer'
  // The test plays the computer here: it fetches a ticket directly from the server, and the phone
  // then opens the address that carries it.
  const reply = await fetch(server.url + path, { method: 'POST', body: '{}' })
  const { ticket } = (await reply.json()).data
  // This entry is read again after each scan, and its teacherId tells whether the computer has
  // been signed in.
  const computer = computerTickets(server.state).get(ticket)!
  // Scanning amounts to opening the home page with the ticket in its scene, after the prefix a_.
  const scan = async () => {
    await page.goto(`${server.url}/pages/index/index?scene=${encodeURIComponent(`a_${ticket}`)}`)
    await see('确定要在电脑上登录Gradwyn吗？')
  }
  await scan()
  await tap('取消')
  expect(computer.teacherId).toBeUndefined()

  // After cancelling, the same code can be scanned again.
  await scan()
  await tap('确认登录')
  if (!teacher) {
    await tap('允许')
    await tap('手机号快捷登录')
    await tap('允许')
  }
  await see('PC已登录')
  await tap('确定')
  // The teacher without a session is known only after verifying her number, so the test asks
  // whether the id belongs to a stored teacher and not which one.
  expect(teachers(server.state).has(computer.teacherId!)).toBe(true)

  // The question has been answered, so a reload must show the ordinary home page and not ask
  // again.
  await page.reload()
  await see('任务')
  expect(await page.getByText('登录电脑端').count()).toBe(0)
})

it('announces an activity once, and keeps it within reach', async () => {
  const { page, server, tap, openTab, currentPath } = await openApp({ teacher: sampleTeacher })
  // Set directly in the server's state, hence the reload: the page has already started without
  // activities.
  marketing(server.state).showsActivities = true
  await page.reload()
  await tap('关闭')
  const patch = page.getByRole('button', { name: '活动', exact: true })
  await patch.waitFor()
  // Coming back to the tab must not announce the activity again, since an open announcement would
  // be in the way of the click on the patch.
  await openTab('我的')
  await openTab('首页')
  await patch.click()
  await expect.poll(currentPath).toBe('/pages/activity/h5Page')
})

it.each(['smallPhone', 'phone'] as const)(
  'keeps the identity whole in a full header on a %s',
  async (size) => {
    const { page, server, tap, see } = await openApp({ teacher: sampleTeacher, size })
    marketing(server.state).showsActivities = true
    await page.reload()
    await tap('关闭')
    await page.getByRole('button', { name: '活动', exact: true }).waitFor()
    await see('展开更多')
    // Scrolling down brings up 顶部, the last thing that competes for room in the header, so the
    // label is measured only after it.
    await page.locator('main').evaluate((main) => (main.scrollTop = 700))
    await see('顶部')
    const label = page.getByText('语文老师')
    // A cut label has more text than room: 80 pixels of text in a box of 60 would give 20. Zero
    // means that it fits.
    expect(await label.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0)
  },
)
