/*
 * Tests the ways into the app against a local service: SMS code, password, WeChat and Apple,
 * together with consent and a forgotten password. One server and one browser serve all tests,
 * while each test gets its own browser context and so starts without stored data. The server's
 * state carries over from test to test, so the tests that sign up by SMS code each use a phone
 * number of their own. The helpers act on the shared `page` and work only once it has been set for
 * the test.
 */
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest'
import { findBrowser } from '../scripts/browser'
import { newTeacher, sampleTeacher } from '../service/seeds/default'
import { startServer, type LocalServer } from '../service/server'

let server: LocalServer
let browser: Browser
let page: Page

beforeAll(async () => {
  server = await startServer({ app: 'development' })
  browser = await chromium.launch({ executablePath: findBrowser() })
})

afterAll(async () => {
  // When the setup fails half way, one of these is still undefined; `?.` keeps that from hiding
  // the first error behind a second.
  await browser?.close()
  await server?.close()
})

beforeEach(async () => {
  // A new context has its own cookies and local storage, so no test inherits a session.
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    reducedMotion: 'reduce',
  })
  page = await context.newPage()
  page.setDefaultTimeout(15_000)
  // Vitest calls the returned function after the test. Faults sit on the shared server, so one
  // left behind would hit the next test.
  return async () => {
    server.faults.clear()
    await context.close()
  }
})

/** Opens the app on a device such as 'ios,wechat', with the agreements accepted. */
async function start(device: string, path = '/') {
  // The script has to be added before `goto`. It runs ahead of the page's own scripts on each
  // load, so consent survives reloads too.
  await page.addInitScript(() => localStorage.setItem('app:launchConsent', 'true'))
  // A path that already has a query gets `&device=…`, and a plain one gets `?device=…`.
  await page.goto(`${server.url}${path}${path.includes('?') ? '&' : '?'}device=${device}`)
}

const tap = (name: string) => page.getByRole('button', { name, exact: true }).click()
/**
 * The heading shows that the tab has opened, which the click alone doesn't tell.
 */
async function openTab(name: string) {
  await page.getByRole('link', { name, exact: true }).click()
  await page.getByRole('heading', { name, exact: true }).waitFor()
}
const type = (field: string, text: string) => page.getByLabel(field, { exact: true }).fill(text)
/**
 * Hidden matches are dropped before the first is taken, so a hidden copy of the text can't satisfy
 * the wait or block it.
 */
const see = (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor()
const place = () => new URL(page.url()).pathname
/**
 * Throws when no code was requested for this number, so the request has to come first.
 */
const sentCode = (phone: string) => server.state.smsCodes.get(phone)!.code
/**
 * Searches the server's teachers anew on each call and gives undefined until the phone belongs to
 * an account.
 */
const account = (phone: string) =>
  [...server.state.teachers.values()].find((teacher) => teacher.phone === phone)

/**
 * Ends only when the page asks for the code, so that `sentCode` can be read next.
 */
async function askForCode(phone: string) {
  await type('请输入手机号', phone)
  await tap('获取验证码')
  await see('请输入验证码')
}

it('asks for consent first, then takes the right SMS code after a wrong one', async () => {
  await page.goto(`${server.url}/?device=android`)
  await tap('暂不同意')
  await tap('同意并继续')

  // The session is missing on the class tab, so that is where signing in must lead.
  await openTab('班级')
  await tap('请登录后查看')
  await tap('微信登录')
  await see('您当前未安装微信，请使用其他方式登录')
  await tap('手机验证码登录')
  await tap('同意并继续')

  const phone = '13900000001'
  // The delay keeps the first request open while the second click lands. The single entry in
  // `smsRequests` then shows that the double click sent one SMS.
  server.faults.add({ path: /login\/sms$/, kind: 'slow', delay: 300 })
  // The country code and the spaces must be dropped, since the code is looked up under the bare
  // 13900000001.
  await type('请输入手机号', '+86 139 0000 0001')
  await page.getByRole('button', { name: '获取验证码' }).dblclick()
  await see('请输入验证码')
  expect(server.state.smsRequests.get(phone)).toHaveLength(1)

  // The right code is typed while the service still ponders on the wrong one.
  const right = sentCode(phone)
  // 1111 serves as the wrong code unless it happens to be the right one.
  const wrong = right === '1111' ? '2222' : '1111'
  // Only the first attempt is slowed. Its late refusal must not keep the right code from signing
  // in.
  server.faults.add({ path: /login\/phone$/, kind: 'slow', delay: 500, times: 1 })
  await type('短信验证码', wrong)
  await type('短信验证码', right)
  await see('已登录')
  expect(place()).toBe('/pages/class/index')
  const sessions = [...server.state.sessions.values()]
  // A second session would mean that more than one attempt had signed in.
  expect(sessions.filter(({ teacherId }) => teacherId === account(phone)!.id)).toHaveLength(1)

  await page.reload()
  await see('已登录')
})

const chinese = { stage: 'PRIMARY', subject: 'Chinese', role: 'TEACHER' }
const english = { stage: 'PRIMARY', subject: 'English', role: 'TEACHER' }

// `phone` is the identity expected in local storage afterwards, and `service` the one expected on
// the server. Storage starts with English in each row. A Chinese identity known to the service
// wins over it, a service without one takes over English, and a refused request leaves English
// here and Chinese there.
it.each([
  {
    what: 'takes over what the service knows',
    teacher: sampleTeacher,
    phone: chinese,
    service: chinese,
  },
  {
    what: 'tells a service that knows nothing',
    teacher: newTeacher,
    phone: english,
    service: english,
  },
  {
    what: 'changes nothing when the service does not answer',
    teacher: sampleTeacher,
    fault: true,
    phone: english,
    service: chinese,
  },
])('signing in with a password $what', async ({ teacher, fault, phone, service }) => {
  await start('mac', '/pages/login/index?redirect=/pages/my/about/about')
  // Local storage belongs to the page's origin, so it can be filled only after `start` has opened
  // the app. The value must be there before signing in compares it with the service.
  await page.evaluate(
    (identity) => localStorage.setItem('app:user_current_identity', identity),
    JSON.stringify(english),
  )
  if (fault) server.faults.add({ path: /identify\/info$/, kind: 'refuse' })

  await tap('密码登录')
  await tap('同意并继续')
  await type('请输入手机号', teacher.phone)
  await type('请输入密码', teacher.password)
  await page.keyboard.press('Enter')
  await page.waitForURL('**/pages/my/about/about')

  const kept = await page.evaluate(() => localStorage.getItem('app:user_current_identity'))
  expect(JSON.parse(kept!)).toEqual(phone)
  expect(account(teacher.phone)!.identity).toEqual(service)
})

it('ties a WeChat account to a phone once and then signs in straight away', async () => {
  await start('android,wechat', '/pages/login/index?redirect=/pages/zw/index')
  await tap('微信登录')
  await tap('同意并继续')
  // Refusing must leave the page usable, as the same button is tapped again right after.
  await tap('拒绝')
  await see('微信授权失败')
  await tap('微信登录')
  await tap('允许')
  await see('授权成功，首次登录需输入手机号完成验证')

  const phone = '13900000002'
  await askForCode(phone)
  // The phone has dropped the page while the teacher was reading the SMS.
  await page.reload()
  // The phone number isn't typed again: the page must have kept it over the reload, along with the
  // WeChat sign-in that this code completes.
  await type('短信验证码', sentCode(phone))
  await page.waitForURL('**/pages/zw/index')
  expect(account(phone)!.wechat).toBeDefined()

  // Back leads past the sign-in pages.
  await page.goBack()
  await see('已登录')
  await openTab('我的')
  await tap('退出登录')
  await tap('确定')
  await tap('微信登录')
  await tap('同意并继续')
  // The account has its phone by now, so no number is asked for between allowing and being signed
  // in.
  await tap('允许')
  await see('已登录')
  expect(place()).toBe('/pages/my/index')
})

it('offers Apple instead of WeChat on a release that the store does not have yet', async () => {
  await start('ios,wechat,version:999', '/pages/login/index')
  const wechat = page.getByRole('button', { name: '微信登录' })
  // Waits until the button is gone instead of looking once, as it may still be there at first.
  await wechat.waitFor({ state: 'detached' })
  await tap('苹果登录')
  await tap('同意并继续')
  await tap('允许')
  const phone = '13900000003'
  await askForCode(phone)
  await type('短信验证码', sentCode(phone))
  await see('已登录')
  expect(account(phone)!.appleId).toBeDefined()
})

it('sets a forgotten password anew; going back stops a sign-in under way', async () => {
  await start('android', '/pages/login/index')
  await tap('密码登录')
  await tap('同意并继续')
  await type('请输入手机号', newTeacher.phone)
  await tap('忘记密码')
  await tap('获取验证码')
  await see('重新获取(')
  await type('请输入验证码', sentCode(newTeacher.phone))
  await type('请输入新密码', 'evenings-free')
  // The two entries differ, so the first submit must be turned down before the corrected one goes
  // through.
  await type('请再次输入确认新密码', 'evenings')
  await tap('确认提交')
  await see('两次输入的密码不一致')
  await type('请再次输入确认新密码', 'evenings-free')
  await tap('确认提交')
  await see('新密码设置成功')

  server.faults.add({ path: /login\/password$/, kind: 'slow', delay: 500, times: 1 })
  await type('请输入密码', 'evenings-free')
  // The wait is set up before the tap and awaited after going back, so the late answer is known to
  // have arrived before the test goes on.
  const reply = page.waitForResponse(/login\/password$/)
  await tap('登录')
  await see('登录中...')
  await page.goBack()
  await reply
  // Finding this button shows that the late success didn't sign the teacher in after all. The new
  // password, which stays on the shared server, then works in a second try.
  await tap('密码登录')
  await type('请输入手机号', newTeacher.phone)
  await type('请输入密码', 'evenings-free')
  await tap('登录')
  await see('已登录')
})
