/*
 * Checks how the app as a whole behaves: its tabs, page history, double taps, keyboard focus and
 * sign-out. The journeys are independent, as each opens its own app through `openApp` and works
 * with the helpers that this returns. Several of them guard against checks that would pass by
 * accident, by marking an element or by measuring a place before the screen changes.
 */
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('opens on the home tab and keeps each tab as it was left', async () => {
  const app = await openApp({ teacher: sampleTeacher })
  await app.seeTab('首页')
  expect(app.currentPath()).toBe('/pages/index/index')

  // Marked, because a page that was remounted would look the same.
  await app.page.locator('main').evaluate((main) => main.setAttribute('data-left', ''))
  for (const tab of ['作业', '班级', '我的']) await app.openTab(tab)
  // `isVisible` is false for a hidden element and for a missing one alike, so it takes the check
  // after the return to show that the element was kept.
  expect(await app.page.locator('main[data-left]').isVisible()).toBe(false)
  await app.openTab('首页')
  expect(await app.page.locator('main[data-left]').isVisible()).toBe(true)
})

it('opens the home tab for an address that no page has', async () => {
  const app = await openApp({ path: '/pages/no/such/page?id=1' })
  await app.seeTab('首页')
  expect(app.currentPath()).toBe('/pages/index/index')
})

it('comes back to the open pages after a reload, and goes back from one to the next', async () => {
  const app = await openApp({ path: '/pages/login/index' })
  await app.tap('密码登录')
  await app.tap('同意并继续')
  await app.tap('忘记密码')
  await app.see('确认提交')

  await app.page.reload()
  await app.see('确认提交')
  // The reload has dropped the state of the running app, so both steps back depend on the open
  // pages having been restored.
  await app.page.goBack()
  await app.see('欢迎来到Gradwyn')
  await app.page.goBack()
  await app.see('微信登录')
  // A page opened by its address has none beneath it, so the back arrow opens the home tab.
  await app.tap('返回')
  await app.seeTab('首页')
})

it('counts a double tap as one, also where the first has changed the screen', async () => {
  const { page, see } = await openApp({ path: '/pages/login/index' })
  const doubleTap = async (name: string, next: string) => {
    // The place is measured before the first click, because the button may be gone by the second,
    // which has to land on the same spot.
    const box = await page.getByRole('button', { name, exact: true }).boundingBox()
    const [x, y] = [box!.x + box!.width / 2, box!.y + box!.height / 2]
    await page.mouse.click(x, y)
    await see(next)
    // `clickCount` marks it as the second click of a double tap.
    await page.mouse.down({ clickCount: 2 })
    await page.mouse.up({ clickCount: 2 })
    // The second click hits whatever now lies there. It must not act on it, so the screen that the
    // first click opened has to be there still.
    await see(next)
  }
  await doubleTap('密码登录', '同意并继续')
  await doubleTap('同意并继续', '忘记密码')
  await doubleTap('忘记密码', '重置密码')
  await doubleTap('关闭', '忘记密码')
})

it('lets no late second tap through a sheet that has just closed', async () => {
  const { page, openTab, tap } = await openApp({ teacher: sampleTeacher })
  await openTab('班级')
  await tap('创建班级')
  // Click, wait and measurement share one call into the page, since a round trip between them
  // could outlast the closing. Three frames later the overlay must still cover the button's place,
  // or a second tap would reach the page beneath.
  const hit = await page.getByRole('button', { name: '取消' }).evaluate(async (button) => {
    const { x, y } = button.getBoundingClientRect()
    ;(button as HTMLElement).click()
    for (let frame = 0; frame < 3; frame += 1) await new Promise(requestAnimationFrame)
    return document.elementFromPoint(x + 9, y + 9)!.className
  })
  expect(hit).toContain('van-overlay')
})

it('can be used with the keyboard alone, and the focus stays in the open dialog', async () => {
  const { page, see } = await openApp({ device: 'mac,wechat', path: '/pages/login/index' })
  // Names the focused element by its `aria-label`, or by its trimmed text when it has none.
  const focused = () =>
    page.evaluate(() => {
      const { ariaLabel, textContent } = document.activeElement!
      return ariaLabel ?? textContent!.trim()
    })
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  await see('其他登录方式')
  await press('Tab', 'Tab', 'Enter')
  await see('同意并继续')
  await press('Tab')
  expect(await focused()).toBe('关闭')
  await press('Escape')
  await page.getByText('同意并继续').waitFor({ state: 'hidden' })
  // After Escape the same keys as at the start, Tab, Tab and Enter, open the sheet again, here
  // with a look at the focus in between.
  await press('Tab')
  expect(await focused()).toBe('微信登录')

  await press('Tab', 'Enter')
  await see('同意并继续')
  const tabOnward = async () => {
    await press('Tab')
    return focused()
  }
  // Every poll presses Tab once more, so the polling itself moves the focus on until it reaches
  // the button.
  await expect.poll(tabOnward).toBe('同意并继续')
  // Past the last button, the focus comes round without reaching the page beneath.
  const sheet = page.getByRole('dialog', { name: '用户协议和隐私保护' })
  // The focus already rests on the button that ends the loop, so the first Tab has to come before
  // the condition. The two counts are 1 and 1 with the focus in the sheet, 0 and 0 with no element
  // focused, but 1 and 0 once it reaches the page beneath.
  do {
    await press('Tab')
    expect(await page.locator(':focus').count()).toBe(
      await sheet.locator(':scope:focus, :focus').count(),
    )
  } while ((await focused()) !== '同意并继续')
  await press('Enter')
  await see('未注册手机号验证后即自动注册账号')
})

it('signs the teacher out in every window of the browser', async () => {
  const { page, server, tap, seeTab } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/my/index',
  })
  // A page of the same context shares cookies and storage with the first, like a second window of
  // one browser. It is not reloaded later, so it has to notice the sign-out by itself.
  const other = await page.context().newPage()
  await other.goto(`${server.url}/pages/class/index`)
  await other.getByText('向日葵中队').waitFor()
  await page.bringToFront()
  await seeTab('我的')
  await tap('退出登录')
  await tap('确定')
  await other.getByText('请登录后查看').waitFor()
})
