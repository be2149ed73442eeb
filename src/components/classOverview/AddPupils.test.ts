/*
 * Mounts the popup for adding pupils against a stubbed service and follows the typed names through
 * closing, reopening, a fresh mount and a lost reply. `open` mounts it already shown and lets it
 * close itself through its prop. Both tests open a page first, then type into the textarea, press
 * the button and answer the modals as a teacher would.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { openTestPage, stubService } from '@/testSupport'
import AddPupils from './AddPupils.vue'

async function open() {
  const popup = mount(AddPupils, {
    props: {
      show: true,
      classId: '7',
      'onUpdate:show': (show: boolean) => popup.setProps({ show }),
    },
  })
  await flushPromises()
  return popup
}

it('keeps typed names when it or the app is closed, and asks only before the page is left', async () => {
  await openTestPage('/pages/homework/common/detail?homeworkId=1')
  const calls = stubService(() => ({ code: 200 }))
  const names = '张三 1201'
  const closed = await open()
  await closed.get('textarea').setValue(names)
  closeTopLayer()
  await flushPromises()
  // The first step back closes the popup without asking, yet a layer stays: it catches the next
  // step back, which would leave the page, and brings up the modal.
  expect([dialogs.modals.length, closed.props('show'), hasLayer()]).toEqual([0, false, true])
  closeTopLayer()
  expect(dialogs.modals).toHaveLength(1)
  dialogs.modals[0].answer('refused')
  await closed.setProps({ show: true })
  expect(closed.get('textarea').element.value).toBe(names)

  closed.unmount()
  // A newly mounted popup has the names too, so they must be kept outside the component.
  const popup = await open()
  expect(popup.get('textarea').element.value).toBe(names)
  await popup.get('.van-button').trigger('click')
  await flushPromises()
  expect(calls.map(({ body }) => body)).toContainEqual({ studentsInfo: names })
  expect([popup.props('show'), hasLayer()]).toEqual([false, false])
})

it('shows the list behind it when she looks whether the pupils have arrived', async () => {
  await openTestPage('/pages/homework/common/detail?homeworkId=1')
  const calls = stubService(({ path }) => {
    if (path.includes('addStudentBatch')) throw new Error('lost')
    return { code: 200, data: [] }
  })
  const popup = await open()
  await popup.get('textarea').setValue('张三 1201')
  // The first press sends the request and loses the reply. The second asks before sending and,
  // once confirmed, closes the popup, which is why one request is counted at the end.
  for (const title of ['没有收到回复', '可能已经提交']) {
    await popup.get('.van-button').trigger('click')
    await flushPromises()
    expect(dialogs.modals.map((modal) => modal.title)).toEqual([title])
    dialogs.modals[0].answer('confirmed')
    await flushPromises()
  }
  expect(popup.props('show')).toBe(false)
  expect(calls.filter(({ path }) => path.includes('addStudentBatch'))).toHaveLength(1)
})
