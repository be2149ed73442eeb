/*
 * Walks through the ways to sign in, by SMS code, password, WeChat and Apple, and through
 * resetting a password. The tests act on the page like a teacher and then compare what it shows
 * with the server's state: codes, sessions and teachers. Faults on the server refuse a request or
 * hold it open, which puts answers in an awkward order on purpose. A fault must therefore be in
 * place before the step that sends its request.
 */
import { expect, it } from 'vitest'
import { smsCodes, smsRequests } from '@service/areas/account/smsCodes'
import { verifiedWeChatIds } from '@service/areas/account/wechat'
import { newTeacher, sampleTeacher } from '@service/school/samples'
import { sessions } from '@service/school/sessions'
import { teachers } from '@service/school/teachers'
import type { LocalServer } from '@service/server'
import { openApp } from '@e2e/support/harness'

const newcomer = '13900000001'
/**
 * The `!` checks nothing at run time, so calling this before a code was sent to the newcomer fails
 * with a TypeError.
 */
const sentCode = ({ state }: LocalServer) => smsCodes(state).get(newcomer)!.code
/**
 * Looks the teacher up anew at each call, so it sees changes made by the sign-in. For a phone
 * without an account it yields undefined despite the `!`.
 */
const account = ({ state }: LocalServer, phone = newcomer) =>
  teachers(state).find((teacher) => teacher.phone === phone)!

it('asks for consent first, then takes the right SMS code after a wrong one', async () => {
  const app = await openApp({ device: 'android', firstLaunch: true })
  const { page, server, tap, type, see } = app
  await tap('暂不同意')
  await tap('同意并继续')
  await see('我们将为您定制专属工作台~')
  await tap('确定')

  // This page needs a session, and going back must not lead to it again.
  await app.openTab('我的')
  await tap('我的导出')
  await see('微信登录')
  await tap('返回')
  await app.seeTab('我的')

  // The session is missing on the class tab, so that is where signing in must lead.
  await app.openTab('班级')
  await tap('去登录')
  await tap('微信登录')
  await see('您当前未安装微信，请使用其他方式登录')
  await tap('手机验证码登录')
  await tap('同意并继续')

  // The request stays open until sendSms() is called, so the second click of the double click
  // lands while the first is still pending.
  const sendSms = server.faults.hold(/login\/sms$/)
  await type('请输入手机号', '+86 139 0000 0001')
  await page.getByRole('button', { name: '获取验证码' }).dblclick()
  sendSms()
  await see('请输入验证码')
  // Two clicks must give one request. The number was typed with +86 and spaces, yet it is found
  // here under its plain eleven digits.
  expect(smsRequests(server.state).get(newcomer)).toHaveLength(1)

  // The right code is typed before the service has refused the wrong one.
  const right = sentCode(server)
  // Held before typing, because a complete code is sent without any button being pressed.
  const refuseWrongCode = server.faults.hold(/login\/phone$/, 1)
  // Picks a code that cannot be right: '1111', or '2222' if '1111' is the one that was sent.
  await type('短信验证码', right === '1111' ? '2222' : '1111')
  await type('短信验证码', right)
  refuseWrongCode()
  await see('创建班级')
  expect(app.currentPath()).toBe('/pages/class/index')
  // The refused attempt must leave no session behind, and the accepted one exactly one.
  expect(sessions(server.state).size).toBe(1)

  await page.reload()
  await see('创建班级')
})

const chinese = { stage: 'PRIMARY', subject: 'Chinese', role: 'TEACHER' }
const english = { stage: 'PRIMARY', subject: 'English', role: 'TEACHER' }

// In each case the browser starts with English, while the service holds Chinese for sampleTeacher
// and nothing for newTeacher. Afterwards browser and service hold Chinese and Chinese, English and
// English, or, when the service refuses, still English and Chinese.
it.each([
  { what: 'adopts the identity that the service has', teacher: sampleTeacher, stored: chinese },
  {
    what: 'sends the identity to a service that has none',
    teacher: newTeacher,
    stored: english,
    isSent: true,
  },
  {
    what: 'changes neither identity when the service refuses',
    teacher: sampleTeacher,
    stored: english,
    isRefused: true,
  },
])('a password sign-in $what', async ({ teacher, stored, isSent, isRefused }) => {
  const { page, server, tap, type, see, allowErrors } = await openApp({
    device: 'mac',
    path: '/pages/login/index?redirect=/pages/my/about/about',
  })
  // Written before signing in, so that the app already has an identity of its own to reconcile
  // with the service's.
  await page.evaluate(
    (identity) => localStorage.setItem('app:user_current_identity', identity),
    JSON.stringify(english),
  )
  if (isRefused) {
    server.faults.add({ path: /identify\/info$/, kind: 'refuse' })
    allowErrors(/同步身份失败/)
  }

  await tap('密码登录')
  await tap('同意并继续')
  await type('请输入手机号', teacher.phone)
  await type('请输入密码', teacher.password)
  await page.keyboard.press('Enter')
  await page.waitForURL('**/pages/my/about/about')

  const identity = await page.evaluate(() => localStorage.getItem('app:user_current_identity'))
  // `stored` is what the browser must hold right after signing in, before another page can change
  // it.
  expect(JSON.parse(identity!)).toEqual(stored)
  // The home tab saves the identity too.
  await page.goto(server.url)
  await see(`${stored === chinese ? '语文' : '英语'}老师`)
  // A save by the home tab could still be under way, and checking the service too early would miss
  // it.
  await page.waitForLoadState('networkidle')
  expect(account(server, teacher.phone).identity).toEqual(isSent ? english : chinese)
})

it('links a WeChat account to a phone once and then signs in straight away', async () => {
  const app = await openApp({
    device: 'android,wechat',
    path: '/pages/login/index?redirect=/pages/my/about/about',
  })
  const { page, server, tap, type, see } = app
  await tap('微信登录')
  await tap('同意并继续')
  // Refusing first shows that a refusal leaves the page usable: the same button then leads to a
  // successful consent.
  await tap('拒绝')
  await see('微信授权失败')
  await tap('微信登录')
  await tap('允许')
  await see('授权成功，首次登录需输入手机号完成验证')
  await type('请输入手机号', newcomer)
  await tap('获取验证码')
  await see('请输入验证码')

  // WeChat's ids are enough to sign in, so they stay in memory.
  const [openId] = verifiedWeChatIds(server.state).keys()
  // Serializing both storages yields their keys and values as one string, so the id is found under
  // whatever key it might be kept.
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))
  expect(stored).not.toContain(openId)
  await type('短信验证码', sentCode(server))
  await page.waitForURL('**/pages/my/about/about')
  expect(account(server).wechat).toBeDefined()

  // Going back skips the sign-in pages.
  await page.goBack()
  await tap('确定')
  await app.openTab('我的')
  await tap('退出登录')
  await tap('确定')
  // After signing out, no phone number or code is asked for: the link made above is enough.
  await tap('微信登录')
  await tap('同意并继续')
  await tap('允许')
  await see('退出登录')
  expect(app.currentPath()).toBe('/pages/my/index')
})

it('offers Apple instead of WeChat on a release that the store does not have yet', async () => {
  const { page, server, tap, type, see, seeTab } = await openApp({
    device: 'ios,wechat,version:999',
    path: '/pages/login/index',
  })
  await tap('苹果登录')
  // 'detached' waits until the button has left the DOM; hiding it would not do.
  await page.getByRole('button', { name: '微信登录' }).waitFor({ state: 'detached' })
  await tap('同意并继续')
  await tap('允许')
  await type('请输入手机号', newcomer)
  await tap('获取验证码')
  await see('请输入验证码')
  await type('短信验证码', sentCode(server))
  await seeTab('首页')
  expect(account(server).appleId).toBeDefined()
})

it('simulates no other app for a real service, and says what is missing', async () => {
  const { page, server, tap, see, allowErrors } = await openApp()
  // The browser has no connection to this host, so its push socket fails.
  allowErrors(/WebSocket/)
  const host = 'https://grading.example'
  const posted: string[] = []
  // The page believes it is on the real host, while its requests are answered by the local server.
  // POSTs are noted before they are passed on, so failed ones count too.
  await page.route(`${host}/**`, async (route) => {
    if (route.request().method() === 'POST') posted.push(route.request().url())
    const response = await route.fetch({ url: route.request().url().replace(host, server.url) })
    await route.fulfill({ response })
  })
  const device = await page.context().newCDPSession(page)
  const userAgent = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X)'
  // Must be set before the page loads, since the app can read the user agent as it starts.
  await device.send('Emulation.setUserAgentOverride', { userAgent })

  await page.goto(`${host}/pages/login/index?device=ios,wechat`)
  await tap('微信登录')
  await see('您当前未安装微信，请使用其他方式登录')
  await tap('苹果登录')
  await see('此处不支持苹果登录，请使用其他方式登录')
  // Both buttons must stop at their message without posting to a sign-in address.
  expect(posted.filter((url) => url.includes('/auth/login/'))).toEqual([])
})

it('resets a forgotten password; going back cancels a pending sign-in', async () => {
  const { page, server, tap, type, see, seeTab } = await openApp({ path: '/pages/login/index' })
  const { phone } = newTeacher
  await tap('密码登录')
  await tap('同意并继续')
  await type('请输入手机号', phone)
  await tap('忘记密码')
  await tap('获取验证码')
  await see('重新获取(')
  await type('请输入验证码', smsCodes(server.state).get(phone)!.code)
  await type('请输入新密码', 'evenings-free')
  await type('请再次输入确认新密码', 'evenings')
  await tap('确认提交')
  await see('两次输入的密码不一致')
  await type('请再次输入确认新密码', 'evenings-free')
  await tap('确认提交')
  await see('新密码设置成功')

  // Keeps the sign-in unanswered while the teacher goes back, so that its success arrives after
  // she has left.
  const answerSignIn = server.faults.hold(/login\/password$/, 1)
  await type('请输入密码', 'evenings-free')
  // Listening starts before the tap, and the promise is awaited once the answer is released;
  // otherwise the response could be missed.
  const reply = page.waitForResponse(/login\/password$/)
  await tap('登录')
  await see('登录中...')
  await page.goBack()
  // The page must be gone before the answer is let through, or this would test an ordinary
  // sign-in.
  await page.getByPlaceholder('请输入密码').waitFor({ state: 'detached' })
  answerSignIn()
  await reply
  // This button can be tapped only if the late success did not carry her into the app.
  await tap('密码登录')
  await type('请输入手机号', phone)
  // The old password must be refused now that the reset has replaced it.
  await type('请输入密码', newTeacher.password)
  await tap('登录')
  await see('手机号或密码错误')
  await type('请输入密码', 'evenings-free')
  await tap('登录')
  await seeTab('首页')
})
