/*
 * Runs one scenario on both views: with unsaved text, the cross and the back button each ask in a
 * modal first, and only a confirmed answer makes the view ask its parent to close it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer as pressBack } from '@/platform/pages/backButton'
import { openTestPage } from '@/testSupport'
import BottomSheet from './BottomSheet.vue'
import PopupCard from './PopupCard.vue'

it.each([BottomSheet, PopupCard])(
  'asks before the cross or the back button loses its text',
  async (view) => {
    await openTestPage('/pages/homework/common/index')
    const sheet = mount(view, { props: { show: true, title: '点评', isForm: true, unsaved: true } })
    for (const leave of [
      () => sheet.get('[aria-label=关闭]').trigger('click'),
      () => void pressBack(),
    ]) {
      await leave()
      dialogs.modals[0].answer('refused')
      await flushPromises()
    }
    expect(sheet.emitted('update:show')).toBeUndefined()
    pressBack()
    dialogs.modals[0].answer('confirmed')
    await flushPromises()
    expect(sheet.emitted('update:show')).toEqual([[false]])
    // No parent sets `show` to false here, so the view has to be unmounted before the next case.
    sheet.unmount()
  },
)
