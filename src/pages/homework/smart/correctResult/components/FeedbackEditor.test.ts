/*
 * Checks whether closing the editor after a failed save asks about unsaved changes. It types a new
 * text, lets save reject, closes, and counts the modals.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { LostReply } from '@/api/failure'
import { dialogs } from '@/platform/dialogs'
import { openTestPage } from '@/testSupport'
import FeedbackEditor from './FeedbackEditor.vue'

it.each([
  { save: 'was refused', error: { code: 500 }, asks: true },
  // She has been told to look whether it was saved.
  { save: 'got no reply', error: new LostReply(), asks: false },
])('when a save $save, closing asks about the changes: $asks', async ({ error, asks }) => {
  await openTestPage('/pages/index/index')
  const feedback = { content: '好', weaknesses: [], suggestion: '' }
  // Teleport is stubbed so that the editor's content stays inside the wrapper, where get and
  // findAll can reach it.
  const editor = mount(FeedbackEditor, {
    props: { workId: '1', feedback, save: () => Promise.reject(error) },
    global: { stubs: { teleport: true } },
  })
  await editor.vm.open()
  await flushPromises()
  await editor.get('textarea').setValue('字迹工整')
  const tap = async (name: string) => {
    await editor
      .findAll('button')
      .find((button) => (button.attributes('aria-label') ?? button.text()) === name)!
      .trigger('click')
    await flushPromises()
  }
  await tap('保存')
  await tap('关闭')
  // splice also empties the queue, or the modal of the first case would be counted in the second.
  expect(dialogs.modals.splice(0)).toHaveLength(Number(asks))
})
