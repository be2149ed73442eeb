/*
 * Checks when the upload page builds its second tab: some time after opening, or at once on a tap.
 * `openUpload` opens a page on the stack first and provides it to the component, then fakes the
 * clock.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage } from '@/testSupport'
import UploadPage from './UploadPage.vue'

async function openUpload() {
  await openTestPage('/pages/zw/upload/index')
  vi.useFakeTimers()
  return mount(UploadPage, {
    props: { title: '语文作文' },
    slots: { free: '提交作文', classes: '创建作业' },
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
}

it('builds the hidden tab only when the page has slid in', async () => {
  const page = await openUpload()
  // The steps add up: the tab is still missing at 180 ms and there by 680 ms.
  await vi.advanceTimersByTimeAsync(180)
  expect(page.text()).not.toContain('创建作业')
  await vi.advanceTimersByTimeAsync(500)
  expect(page.text()).toContain('创建作业')
})

it('builds it at once when it is tapped, and keeps it when the teacher returns to the first', async () => {
  const page = await openUpload()
  const [free, classes] = page.findAll('[role=tab]')
  await classes.trigger('click')
  // No time has been advanced, so the tap alone has built the tab.
  expect(page.text()).toContain('创建作业')
  await free.trigger('click')
  expect(page.text()).toContain('创建作业')
})
