/*
 * Guards the session against leaking through addresses. The first test walks through the tiles and
 * web tools and inspects the page after each opening; the second plants an address with a former
 * session, by link and by browser history, and expects the page to clean it while the frame still
 * receives a current one.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { hasSessionInAddress } from '@e2e/support/everyPage/inspector'
import { openApp } from '@e2e/support/harness'

it('opens every tile and web tool without the session in an address', async () => {
  const { page, openTab, tap } = await openApp({ teacher: sampleTeacher, device: 'android,wechat' })

  // Opens the buttons one after another and returns to the start each time. The locators find
  // their button by position, so the page must be back before the next one is used.
  async function openEach(buttons: Locator) {
    await buttons.first().waitFor()
    const start = page.url()
    // Polls every 20 milliseconds until the address differs from the start, or equals it again.
    const goesTo = (isAway: boolean) =>
      expect.poll(() => page.url() !== start, { interval: 20 }).toBe(isAway)
    for (const button of await buttons.all()) {
      const name = await button.innerText()
      await button.click()
      // It opens a sheet.
      if (name === '批量导出') await page.getByRole('dialog').last().waitFor()
      else await goesTo(true)
      expect(await page.evaluate(hasSessionInAddress), name).toBe(false)
      await page.goBack()
      await goesTo(false)
    }
  }
  const tiles = page.locator('.grid > button').filter({ visible: true })
  await openEach(tiles)
  await openTab('班级')
  await openEach(tiles)
  await openTab('首页')
  await tap('AI备课')
  // The last category has all those that are web pages.
  await openEach(page.locator('.agents').last().getByRole('button'))
})

it('takes a former session out of an address that the browser has kept', async () => {
  const { page, server } = await openApp({ teacher: sampleTeacher })
  const tool = `${server.url}/h5/tools/timer?token=`
  const pageOf = (address: string) => `/pages/h5/h5?toUrl=${encodeURIComponent(address)}`
  const frame = page.locator('iframe')
  // The page's own address must end with an empty token and the history must not hold the former
  // one, while the frame's token has at least one character and does not begin with former.
  const check = async () => {
    await frame.waitFor()
    expect(page.url()).toBe(server.url + pageOf(tool))
    expect(await page.evaluate(() => JSON.stringify(history.state))).not.toContain('former')
    expect(await frame.getAttribute('src')).toMatch(/token=(?!former)./)
  }
  await page.goto(server.url + pageOf(`${tool}former`))
  await check()
  // Rewrites only the address of the first page in the history and keeps its other fields, so that
  // the reload finds the old token in both the state and the address bar.
  await page.evaluate(
    (address) => {
      const { pages } = history.state
      history.replaceState({ pages: [{ ...pages[0], address }] }, '', address)
    },
    pageOf(`${tool}former`),
  )
  await page.reload()
  await check()
})
