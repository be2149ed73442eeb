/*
 * Drives the banner through the shared `notifications` queue under fake timers. The banner shows
 * the first entry until it times out, is closed, tapped or swiped away, and then the next one.
 * Only a tap reaches the listeners of `onNotificationClick`, with the payload given to
 * `showNotification`.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import NotificationBanner from './NotificationBanner.vue'
import { notifications, onNotificationClick, showNotification } from './notifications'

beforeEach(() => {
  vi.useFakeTimers()
  // The queue belongs to the module, so leftovers would show up in the next test.
  notifications.length = 0
})

it('shows one after the other, each until its time is over, it is closed or tapped', async () => {
  const clicked = vi.fn()
  const stop = onNotificationClick(clicked)
  const banner = mount(NotificationBanner)
  for (const name of ['一', '二', '三']) showNotification(name, '批改完成', `/pages/${name}`)
  await nextTick()
  expect(banner.text()).toBe('一批改完成')
  // The first goes by time, the second by its close button, the third by a tap.
  vi.advanceTimersByTime(5000)
  await nextTick()
  expect(banner.text()).toBe('二批改完成')
  await banner.get('[aria-label="关闭通知"]').trigger('click')
  expect(banner.text()).toBe('三批改完成')
  expect(clicked).not.toHaveBeenCalled()
  await banner.get('.message').trigger('click')
  expect(clicked.mock.calls).toEqual([[{ payload: '/pages/三' }]])
  expect(banner.text()).toBe('')
  stop()
  banner.unmount()
})

it('goes away with a swipe, which is not a tap', async () => {
  const clicked = vi.fn()
  const stop = onNotificationClick(clicked)
  const banner = mount(NotificationBanner)
  const swipe = async (distance: number) => {
    const element = banner.get('.banner')
    await element.trigger('pointerdown', { clientX: 50, clientY: 50 })
    await element.trigger('pointermove', { clientX: 50, clientY: 50 - distance })
    await element.trigger('pointerup')
    // A browser sends a click after the pointer is lifted; `trigger` does not, so it is sent by
    // hand.
    if (banner.find('.message').exists()) await banner.get('.message').trigger('click')
    vi.advanceTimersByTime(1)
  }
  showNotification('一', '批改完成', '')
  await nextTick()
  // Moving up 15 pixels is too little to dismiss the banner, yet the click that follows is still
  // no tap. 60 pixels are enough.
  await swipe(15)
  expect(banner.text()).toBe('一批改完成')
  await swipe(60)
  expect(banner.text()).toBe('')
  expect(clicked).not.toHaveBeenCalled()
  stop()
  banner.unmount()
})
