/*
 * Mounts the dialog layer and answers its questions by clicking, checking which buttons are red
 * and what the caller gets back. `askModal` and `chooseAction` give promises that settle after a
 * click. A question may be asked before the layer is mounted, and then appears once it is.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import DialogLayer from './DialogLayer.vue'
import { askModal, chooseAction } from './dialogs'

async function mountLayer() {
  const layer = mount(DialogLayer)
  onTestFinished(() => layer.unmount())
  await flushPromises()
  // Found once, at mounting: a dialog that opens later needs a new search.
  return { layer, redButtons: layer.findAll('button[class*=danger]') }
}

it.each([
  { danger: undefined, red: [] },
  { danger: true, red: ['确定'] },
  { danger: 'cancel' as const, red: ['取消'] },
])('shows $red in red for danger: $danger', async ({ danger, red }) => {
  const answer = askModal({ content: '继续吗？', danger })
  const { layer, redButtons } = await mountLayer()
  expect(redButtons.map((button) => button.text())).toEqual(red)
  // The first button is the cancelling one, so the answer is "refused" whichever button is red.
  await layer.get('button').trigger('click')
  expect(await answer).toBe('refused')
})

it('has a red button of its own for what deletes, and "not now" is no deletion', async () => {
  const question = {
    content: '发现草稿',
    confirmText: '使用',
    cancelText: '暂不',
    deleteText: '删除',
  }
  const { layer, redButtons } = await mountLayer()
  // Nothing has been asked yet.
  expect(redButtons).toEqual([])
  for (const [name, answer] of [
    ['暂不', 'refused'],
    ['删除', 'deleted'],
  ]) {
    // An answer closes the dialog, so each turn asks anew.
    const answered = askModal(question)
    await flushPromises()
    expect(layer.findAll('button[class*=danger]').map((button) => button.text())).toEqual(['删除'])
    await layer
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    expect(await answered).toBe(answer)
  }
})

it('shows only the dangerous entry of a menu in red, and runs it', async () => {
  const [edit, remove] = [vi.fn(), vi.fn()]
  // An entry is either a plain function or an object that adds `danger` to its `run`.
  const done = chooseAction({ 编辑: edit, 删除: { danger: true, run: remove } })
  const { redButtons } = await mountLayer()
  expect(redButtons.map((button) => button.text())).toEqual(['删除'])
  await redButtons[0].trigger('click')
  await done
  expect([edit.mock.calls.length, remove.mock.calls.length]).toEqual([0, 1])
})
