/*
 * Tests the sheet that hands a homework's link to a messenger. `openSheet` mounts and opens it
 * with a clipboard that either accepts or refuses the text, and returns helpers for tapping a
 * messenger by its name and for reading whether the popup is shown.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h5BaseUrl } from '@/config/settings'
import Distribution from './Distribution.vue'

async function openSheet(copies: boolean) {
  vi.useFakeTimers()
  const copy = vi.spyOn(navigator.clipboard, 'writeText').mockImplementation(async () => {
    if (!copies) throw new Error('NotAllowedError')
  })
  const sheet = mount(Distribution, { props: { homeworkId: '12', classId: '34' } })
  sheet.vm.open()
  await flushPromises()
  const choose = async (name: string) => {
    await sheet
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  const isOpen = () => sheet.getComponent({ name: 'van-popup' }).props('show')
  return { sheet, copy, choose, isOpen }
}

it('copies a link for any messenger but WeChat, shows a toast and closes', async () => {
  const { sheet, copy, choose, isOpen } = await openSheet(true)
  await choose('微信')
  // WeChat is left to the parent through `share`.
  expect(sheet.emitted('share')).toMatchObject([[{ id: 'wechat' }]])
  expect(copy).not.toHaveBeenCalled()
  await choose('钉钉')
  expect(copy).toHaveBeenCalledWith(`${h5BaseUrl}/pages/share/index?homeworkId=12&classId=34`)
  expect(sheet.text()).toContain('已成功复制链接')
  expect(isOpen()).toBe(true)
  // The sheet stays open while the toast is read: it is still there right after copying and gone
  // once 1500 ms have passed.
  vi.advanceTimersByTime(1500)
  await flushPromises()
  expect(isOpen()).toBe(false)
})

it('copies the link of a task that is no homework', async () => {
  const { sheet, copy, choose } = await openSheet(true)
  const copyLink = `${h5BaseUrl}/pages/share/index?type=checkin&checkInId=56`
  // A given `copyLink` replaces the link made from `homeworkId` and `classId`, though both are
  // still set.
  await sheet.setProps({ copyLink })
  await choose('企业微信')
  expect(copy).toHaveBeenCalledWith(copyLink)
})

it('does not report success when copying fails', async () => {
  const { sheet, choose, isOpen } = await openSheet(false)
  await choose('QQ')
  // The wait that closes the sheet after a successful copy must leave it open here.
  vi.advanceTimersByTime(1500)
  expect(sheet.text()).not.toContain('已成功复制链接')
  expect(isOpen()).toBe(true)
})
