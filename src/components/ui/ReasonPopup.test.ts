/*
 * Closes the popup by its cross, with and without typed text, and counts the questions asked. Text
 * brings up one modal, whose answer decides whether the popup closes; an empty field closes it at
 * once.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import ReasonPopup from './ReasonPopup.vue'

async function open() {
  // The stub renders teleported content in place, where `popup.get` can find it.
  const popup = mount(ReasonPopup, {
    props: {
      show: false,
      title: '范文点评',
      placeholder: '理由',
      send: async () => {},
      failed: '操作失败',
    },
    global: { stubs: { teleport: true } },
  })
  // Changes from false to true, so that the popup goes through an opening.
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
