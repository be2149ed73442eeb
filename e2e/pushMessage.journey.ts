/*
 * Starts the service with the development app and a browser of its own, then pushes a message to
 * the page and taps the notification. The client id is taken from the address of the page's push
 * socket.
 */
import { chromium, type Browser } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { findBrowser } from '../scripts/browser'
import { startServer, type LocalServer } from '../service/server'

/**
 * A poll of vitest gives up after one second by default, which may be too short here.
 */
const patience = { timeout: 10_000 }

let server: LocalServer
let browser: Browser

beforeAll(async () => {
  server = await startServer({ app: 'development' })
  browser = await chromium.launch({ executablePath: findBrowser() })
})

afterAll(async () => {
  // If the start failed, either may be undefined, and the other still has to be closed.
  await browser?.close()
  await server?.close()
})

it('shows a message of the service above the page, and a tap opens the page it names', async () => {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } })
  // Listens before the page is opened, as the socket may be created while it loads.
  const connected = page.waitForEvent('websocket', (socket) => socket.url().includes('/push?cid='))
  await page.goto(server.url)
  const cid = new URL((await connected).url()).searchParams.get('cid')!

  const notification = page.getByRole('status').getByRole('button', { name: '作文已批改' })
  // The socket may still be opening: the service sends only to those who are there.
  await expect
    .poll(async () => {
      if (!(await notification.isVisible())) {
        server.push(cid, {
          title: '作文已批改',
          content: '点击查看',
          payload: '/pages/login/index?id=1',
        })
      }
      return notification.isVisible()
    }, patience)
    .toBe(true)
  await notification.click()
  await expect.poll(() => page.url(), patience).toBe(`${server.url}/pages/login/index?id=1`)
})
