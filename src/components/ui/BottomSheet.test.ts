/*
 * Mounts an open sheet above an interceptor that stands for the page beneath, then presses back to
 * see which of the two receives it. The interceptor is registered before the sheet exists and
 * released after each test, so an open sheet has to take the press ahead of it.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { closeTopLayer as pressBack, interceptBack } from '@/platform/pages/backButton'
import BottomSheet from './BottomSheet.vue'

const beneath = vi.fn()
let release: () => void
beforeEach(() => {
  beneath.mockClear()
  release = interceptBack(beneath)
})
afterEach(() => release())

function openSheet(closeable: boolean, leavable = false) {
  // Plays a parent with a two-way binding: without it `show` would stay true after the first
  // press, and the second could not reach `beneath`.
  const sheet = mount(BottomSheet, {
    props: {
      show: true,
      closeable,
      leavable,
      'onUpdate:show': (show: boolean) => sheet.setProps({ show }),
    },
  })
  return sheet
}

it('intercepts the back button only while it is open', async () => {
  const sheet = openSheet(true)
  pressBack()
  await sheet.vm.$nextTick()
  expect(sheet.emitted('closed')).toHaveLength(1)
  expect(beneath).not.toHaveBeenCalled()
  pressBack()
  expect(beneath).toHaveBeenCalled()
})

it('stays open when it is not closeable', async () => {
  const sheet = openSheet(false)
  await sheet.get('.van-overlay').trigger('click')
  pressBack()
  expect(sheet.emitted('update:show')).toBeUndefined()
  expect(beneath).not.toHaveBeenCalled()
  // Until here the sheet swallows the press without closing; unmounting it hands the button back
  // to the page.
  sheet.unmount()
  pressBack()
  expect(beneath).toHaveBeenCalled()
})

it('lets the page be left when it is leavable', () => {
  openSheet(false, true)
  pressBack()
  expect(beneath).toHaveBeenCalled()
})
