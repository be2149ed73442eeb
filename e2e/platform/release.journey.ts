/*
 * Checks how an open app copes when its host gets a new release, lacks a file or is hidden behind
 * a hotel's login page. No second build is needed: `release` intercepts the requests, answers 404
 * for the old file names and serves the same files under names with `.next.`. A page that has
 * loaded such a script therefore runs the next release, which `runsNextRelease` counts. The
 * journeys open a page first and call `release` afterwards, so that the app starts with names that
 * then disappear.
 */
import { createCanvas } from '@napi-rs/canvas'
import type { Page } from 'playwright-core'
import { expect, it, onTestFinished } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/** The name that a script or style of the built app has in the next release. */
const renamed = (text: string) => text.replace(/(-[\w-]{8})\.(js|css)\b/g, '$1.next.$2')

/**
 * Puts a release with other file names on the app's host: the files of the open one are gone.
 * `missing` are files that the host doesn't have yet.
 */
async function release(page: Page, missing?: RegExp) {
  const documents: string[] = []
  // Matches scripts and styles directly in `assets/`, addresses below `pages/` without a dot, and
  // addresses that end in a slash, each with or without a query. Other requests, such as those for
  // data, pass untouched.
  await page.route(/^[^?]*\/(assets\/[^/]*\.(js|css)|pages\/[^.]*|)(\?.*)?$/, async (route) => {
    const url = route.request().url()
    const isFile = url.includes('/assets/')
    if (isFile && (!url.includes('.next.') || missing?.test(url)))
      return route.fulfill({ status: 404 })
    // Counts loads of the whole document, so a journey can tell one reload from two.
    if (route.request().isNavigationRequest()) documents.push(url)
    const response = await route.fetch({ url: url.replace('.next.', '.') })
    // The real file is fetched under its old name, but the names inside its text are changed too.
    // Without that, a new document would ask for the old scripts and get 404.
    await route.fulfill({ response, body: renamed(await response.text()) })
  })
  // A handler may still be fetching when the test ends; its error must not fail the test.
  onTestFinished(() => page.unrouteAll({ behavior: 'ignoreErrors' }))
  return { documents }
}

/** A page that Playwright has answered may not open the socket of push messages. */
const expectedErrors = [/404/, /LOCAL_NETWORK_ACCESS/]

const runsNextRelease = (page: Page) => page.locator('script[src*=".next."]').count()

it('reloads once after a release, arrives at the tapped page and keeps what was typed', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/zw/upload/index' })
  const { page, see, tap, allowErrors, currentPath } = app
  allowErrors(...expectedErrors)
  const remark = page.getByPlaceholder('备注（选填，如学生姓名）')
  await remark.fill('周可')
  const { documents } = await release(page)

  await tap('添加图片')
  await tap('连拍提交(支持多栏)')
  // The sheet that was tapped has a button of the same name.
  await expect.poll(currentPath).toBe('/pages/zw/upload/custom-camera')
  await page.getByRole('button', { name: '拍照', exact: true }).waitFor()
  expect(await runsNextRelease(page)).toBe(1)
  // One document since the release: the app has reloaded once and not again.
  expect(documents).toHaveLength(1)

  await page.goBack()
  await see('检测到您有上次未提交的图片，是否继续编辑')
  await tap('继续编辑')
  await expect.poll(() => remark.first().inputValue()).toBe('周可')
})

it('reloads only when picked photos are on the disk', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/zw/upload/index' })
  const { page, see, tap, allowErrors } = app
  allowErrors(...expectedErrors)
  const tiles = page.getByRole('button', { name: /^第\d张图片$/ })
  const buffer = createCanvas(300, 400).toBuffer('image/jpeg')
  async function pick(count: number) {
    await tap('添加图片')
    const chooser = page.waitForEvent('filechooser')
    await tap('从相册中选取')
    await (
      await chooser
    ).setFiles(Array(count).fill({ name: 'a.jpg', mimeType: 'image/jpeg', buffer }))
  }
  // The page then writes the files itself, where they can be slowed down.
  await page.route('**/worker-*', (route) => route.abort())
  await pick(1)
  await tiles.locator('img').waitFor()
  await page.getByText('上传中').waitFor({ state: 'detached' })
  await release(page)
  await page.evaluate(slowDownDisk)
  await pick(4)
  // Waits from before the tap, as the load event could otherwise pass unnoticed.
  const reloaded = page.waitForEvent('load')
  await tap('第1张图片')
  await reloaded
  await see('检测到您有上次未提交的图片，是否继续编辑')
  await tap('继续编辑')
  // One photo from before the release and four picked just before the tap: 1 + 4 = 5. A photo that
  // was not yet written at the reload would be lacking here.
  await expect.poll(() => tiles.count()).toBe(5)
})

it('opens a viewer at the second tap after a release', async () => {
  const { page, see, tap, server, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/index/help/index',
  })
  allowErrors(...expectedErrors)
  await page.goto(`${server.url}/pages/zw/index?id=${sampleEssays(server).oldBookshop.id}`)
  await see('老师总评')
  await release(page)
  // The first tap ends in a reload instead of the viewer, so the same button is tapped again on
  // the new document.
  const reloaded = page.waitForEvent('load')
  await tap('查看原图')
  await reloaded
  await tap('查看原图')
  await page.getByRole('dialog', { name: '查看图片' }).locator('img').first().waitFor()
  expect(await runsNextRelease(page)).toBe(1)
})

it('reloads no second time when the host still lacks a file, and offers a retry', async () => {
  const { page, see, tap, allowErrors } = await openApp({ path: '/pages/login/index' })
  allowErrors(...expectedErrors)
  await tap('密码登录')
  // The script whose name starts with `phone-` gets 404 under its new name as well, so the reload
  // cannot cure the failure.
  const { documents } = await release(page, /\/phone-/)
  await tap('同意并继续')
  await see('页面加载失败')
  await tap('重试')
  await see('页面加载失败')
  expect(await runsNextRelease(page)).toBe(1)
  // Neither the failure after the reload nor the retry has loaded another document.
  expect(documents).toHaveLength(1)
})

it('stays when a hotel network answers with its login page, and opens the page afterwards', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/zw/upload/index' })
  const { page, see, tap, currentPath } = app
  await see('添加下一份作文')
  // Requests of the page's start must be over, or the Wi-Fi page would answer them too.
  await page.waitForLoadState('networkidle')
  // Without a status the answer is a 200, so the app gets HTML where it asked for a script, and no
  // 404.
  await page.route('**', (route) => route.fulfill({ contentType: 'text/html', body: 'Wi-Fi' }))
  await tap('添加图片')
  await tap('连拍提交(支持多栏)')
  await see('页面打开失败，请检查网络后重试')
  await page.unroute('**')
  await tap('添加图片')
  await tap('连拍提交(支持多栏)')
  await expect.poll(currentPath).toBe('/pages/zw/upload/custom-camera')
})

it('offers an update only when the host has one, and restarts into it', async () => {
  const app = await openApp({ path: '/pages/index/help/index', device: 'mac' })
  const { page, server, see, tap, seeTab, allowErrors } = app
  allowErrors(...expectedErrors)
  const data = { wgtVersion: 340, wgtFileUrl: 'https://a.cn/a.wgt' }
  // The handler awaits whatever promise this holds when a request comes in: at first a settled
  // one, so the answer is immediate.
  let mayAnswer: Promise<unknown> = Promise.resolve()
  await page.route('**/info/version', async (route) => {
    await mayAnswer
    await route.fulfill({ json: { code: 200, data } })
  })
  // The reload itself asks for the help page, so a response for the root address belongs to a
  // request that the app makes on its own. Only after it does the missing dialog below prove
  // anything.
  const checked = page.waitForResponse(`${server.url}/`)
  await page.reload()
  await (await checked).finished()
  await page.waitForLoadState('networkidle')
  expect(await page.getByRole('alertdialog').count()).toBe(0)

  let answer = () => {}
  // Holds back the version's answer until `release` is in place, so that the app learns of the
  // update when the host already has the new files.
  mayAnswer = new Promise<void>((resolve) => (answer = resolve))
  await page.reload()
  // With its page still missing, the app would reload itself into the next release.
  await see('视频指导')
  await release(page)
  answer()
  await see('发现新的热更新包')
  await tap('立即更新')
  await see('更新完成')
  await tap('立即重启')
  await seeTab('首页')
  expect(await runsNextRelease(page)).toBe(1)
})

/** Runs in the browser: the photos reach the disk one after the other, in half a second each. */
function slowDownDisk() {
  const read = Blob.prototype.arrayBuffer
  // Not an arrow function: `this` has to be the blob whose bytes are read.
  Blob.prototype.arrayBuffer = async function () {
    await new Promise((resolve) => setTimeout(resolve, 500))
    return read.call(this)
  }
}
