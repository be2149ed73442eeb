import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { LostReply } from '@/api/failure'
import { dialogs } from '@/platform/dialogs'
import ReasonPopup from './ReasonPopup.vue'

async function open(send = async () => {}) {
  const popup = mount(ReasonPopup, {
    props: { show: false, title: '范文点评', placeholder: '理由', send, failed: '操作失败' },
    global: { stubs: { teleport: true } },
  })
  await popup.setProps({ show: true })
  return popup
}

it.each([
  { typed: '选材新颖', answer: 'dismissed', asks: 1, stays: true },
  { typed: '选材新颖', answer: 'confirmed', asks: 1, stays: false },
  { typed: '', answer: undefined, asks: 0, stays: false },
] as const)(
  'closing it with "$typed" typed asks $asks times',
  async ({ typed, answer, asks, stays }) => {
    const popup = await open()
    await popup.get('textarea').setValue(typed)
    await popup.get('[aria-label=关闭]').trigger('click')
    expect(dialogs.modals).toHaveLength(asks)
    if (answer) dialogs.modals[0].answer(answer)
    await flushPromises()
    expect(popup.emitted('update:show')).toEqual(stays ? undefined : [[false]])
  },
)

it.each([
  { reply: 'a refusal', error: { code: 500 }, asks: 1 },
  { reply: 'no reply', error: new LostReply(), asks: 0 },
])('after $reply, closing it asks $asks times', async ({ error, asks }) => {
  const popup = await open(() => Promise.reject(error))
  await popup.get('textarea').setValue('选材新颖')
  await popup.get('.van-button--primary').trigger('click')
  await flushPromises()
  await popup.get('[aria-label=关闭]').trigger('click')
  expect(dialogs.modals).toHaveLength(asks)
})
