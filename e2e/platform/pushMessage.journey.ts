/*
 * Pushes a message from the service to the one client that the open page has registered, then taps
 * the notification. The client id comes from the page's own localStorage.
 */
import { expect, it } from 'vitest'
import { openApp } from '@e2e/support/harness'

it('shows a message of the service above the page, and a tap opens the page it names', async () => {
  const { page, server } = await openApp()
  const cid = await page.evaluate(() => JSON.parse(localStorage.getItem('app:pushClientId')!))

  const notification = page.getByRole('status').getByRole('button', { name: '作文已批改' })
  // The socket may still be opening: the service sends only to connected clients.
  await expect
    .poll(async () => {
      // Sends again only while nothing is on show, so a message sent too early is repeated, and
      // one that has arrived isn't doubled.
      if (!(await notification.isVisible())) {
        server.push(cid, {
          title: '作文已批改',
          content: '点击查看',
          payload: '/pages/login/index?id=1',
        })
      }
      return notification.isVisible()
    })
    .toBe(true)
  await notification.click()
  await expect.poll(() => page.url()).toBe(`${server.url}/pages/login/index?id=1`)
})
