/*
 * Breaks one thing at a time, such as a picture, a page's code, a piece of data or a rendering,
 * and checks that the app shows the failure and offers a way on. Routes stand in for failures of
 * the network, and built-in browser methods that throw once stand in for crashes. The order is the
 * same throughout: first the expected console errors are allowed, then the fault is set, and only
 * then comes the step that meets it.
 */
import { expect, it } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { monitoringReports } from '@service/core/monitoring'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/**
 * Starts on the help page, so that a test can set its faults before the page in question loads.
 * `openEssay` then goes to the sample essay.
 */
async function signedIn() {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/index/help/index' })
  const { id } = sampleEssays(app.server).oldBookshop
  return { ...app, id, openEssay: () => app.page.goto(`${app.server.url}/pages/zw/index?id=${id}`) }
}

it('loads the marked essay again on a tap, in the page and in full screen', async () => {
  const { page, tap, allowErrors, openEssay } = await signedIn()
  allowErrors(/Failed to load resource/)
  // The route reads this flag at each request, so changing it brings the pictures back without a
  // new route.
  let arePicturesDown = true
  await page.route('**/*', (route) =>
    arePicturesDown && route.request().resourceType() === 'image'
      ? route.abort()
      : route.continue(),
  )
  // A broken picture counts as `complete` too, but has a natural width of 0. A data: address is
  // not the picture from the server.
  const isLoaded = (picture: HTMLImageElement) =>
    picture.complete && picture.naturalWidth > 0 && !picture.src.startsWith('data:')
  await openEssay()
  const marked = page.getByRole('button', { name: '放大第1页' }).locator('img')
  await expect.poll(() => marked.getAttribute('alt')).toBe('图片加载失败，点击重试')

  await tap('查看原图')
  const viewer = page.getByRole('dialog', { name: '查看图片' })
  const retry = viewer.getByRole('button', { name: '图片加载失败，点击重试' })
  await retry.waitFor()
  arePicturesDown = false
  await retry.click()
  await expect.poll(() => viewer.locator('img').first().evaluate(isLoaded)).toBe(true)
  await tap('关闭')

  await marked.click()
  await expect.poll(() => marked.evaluate(isLoaded)).toBe(true)
  // A tap on the failed picture only loads it again, although the button around it otherwise
  // enlarges it.
  expect(await viewer.count()).toBe(0)
})

it('opens a page at the second try when its code could not be fetched', async () => {
  const { page, see, tap, allowErrors, server, id } = await signedIn()
  allowErrors(/Failed to load resource/)
  const pageCode = '**/assets/editPractice*.js'
  // Has to be in place before the page is opened, and is lifted before the retry, which must then
  // fetch the code anew.
  await page.route(pageCode, (route) => route.abort())
  await page.goto(`${server.url}/pages/zw/editPractice?zwId=${id}`)
  await see('页面加载失败')
  await page.unroute(pageCode)
  await tap('重试')
  await see('巩固练习一')
})

it('loses only the row or the section whose data is broken', async () => {
  const { page, see, allowErrors, server, id, openEssay } = await signedIn()
  allowErrors(/TypeError/)
  // Lets the call reach the server and changes the real answer on its way back. `change` must
  // alter the data in place, since its result is ignored.
  const alter = <T>(call: string, change: (data: T) => unknown) =>
    page.route(`**/xcx/api/user/record/info/${call}`, async (route) => {
      const json = await (await route.fetch()).json()
      change(json.data)
      await route.fulfill({ json })
    })

  // Only the first row gets a null in its list of answers. The text below the rows must still
  // appear, as the error message replaces that row alone.
  await alter('page/*', ([first]: object[]) =>
    Object.assign(first, { answer: { userImgAnswerList: [null] } }),
  )
  await page.goto(server.url)
  await see('内容显示出错了')
  await see('展开更多')

  await alter(`result/v2/${id}`, ({ correctResult }: { correctResult: object }) =>
    Object.assign(correctResult, { detectList: [null] }),
  )
  await openEssay()
  await see('内容显示出错了')
  await see('老师总评')
})

it('reports a page that crashes, keeps the way back, and offers its photos again when it is rebuilt', async () => {
  const imgUrl = '/static/image/logo.svg'
  // A stored draft with one essay, which the upload page offers to continue.
  const work = { _id: 'o1', listId: 'o1', name: '周可', userImgAnswerList: [{ imgUrl }] }
  const imgList = { kind: 'essay', works: [work] }
  const { page, server, see, tap, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/index/help/index',
    storage: { imgList },
  })
  allowErrors(/TypeError/)
  await page.goto(`${server.url}/pages/zw/upload/index`)
  await tap('继续编辑')
  const remark = page.getByPlaceholder('备注（选填，如学生姓名）').first()
  // Differs from the name in the stored draft, so the check at the end can tell whether the latest
  // text was kept.
  await remark.fill('周可欣')
  // The next card throws while it renders its number.
  await page.evaluate(() => {
    // The replacement puts the original back before it throws, so exactly one call fails and the
    // retry can render.
    const { padStart } = String.prototype
    String.prototype.padStart = () => {
      String.prototype.padStart = padStart
      throw new TypeError('on purpose')
    }
  })
  await page.getByRole('button', { name: '添加下一份作文' }).click()
  await see('页面出错了')
  await page.getByRole('button', { name: '返回' }).waitFor()
  // Polled, because the report reaches the server some time after the message is on the screen.
  await expect
    .poll(() => JSON.stringify(monitoringReports(server.state)))
    .toContain('TypeError: on purpose')

  await tap('重试')
  await tap('继续编辑')
  await page.getByRole('button', { name: '第1张图片', exact: true }).waitFor()
  // The retry builds the page again from the draft, which must hold the remark typed before the
  // crash.
  expect(await remark.inputValue()).toBe('周可欣')
})

it('offers a way out when the browser breaks off the update of a page', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/zw/upload/index' })
  const { page, see, seeTab, tap, allowErrors } = app
  allowErrors(/on purpose/, /TypeError/)
  // Makes the third insertion into the document fail. The first two go through, so the page is
  // left half updated when the error comes. The original method is back before the throw, which
  // lets the error message and the retry be drawn.
  const addEssayAndFail = async () => {
    await page.evaluate(() => {
      const { insertBefore } = Node.prototype
      let calls = 0
      Node.prototype.insertBefore = function <T extends Node>(node: T, next: Node | null) {
        if ((calls += 1) === 3) {
          Node.prototype.insertBefore = insertBefore
          throw new DOMException('on purpose', 'NotFoundError')
        }
        // Called with the node it was invoked on, as the detached method has no `this` of its own.
        return insertBefore.call(this, node, next) as T
      }
    })
    await page.getByRole('button', { name: '添加下一份作文' }).click()
    await see('页面出错了')
  }
  const remark = page.getByPlaceholder('备注（选填，如学生姓名）').first()
  await remark.fill('周可')
  await addEssayAndFail()
  await tap('重试')
  await tap('继续编辑')
  await expect.poll(() => remark.inputValue()).toBe('周可')

  // The method was restored by the first failure, so it is replaced afresh here. This time the way
  // out is the button to the home tab.
  await addEssayAndFail()
  await tap('返回首页')
  await seeTab('首页')
})
