/*
 * Mounts the editor over a stubbed service that answers GET with the latest scores and other
 * methods with success. The tests work through `open`, whose helpers tap a button, wait for
 * pending promises and collect the items that were sent.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { shownToast, stubService } from '@/testSupport'
import ScoreEditor from './ScoreEditor.vue'

const item = (subject: string, score: number, isAbsent = false) => ({ subject, score, isAbsent })

function open(latest = {}) {
  const calls = stubService(({ method }) => {
    return { code: 200, data: method === 'GET' ? { sheetVO: {}, ...latest } : true }
  })
  const detail = { items: [item('语文', 80), item('数学', 0, true)] }
  const editor = mount(ScoreEditor, { props: { sheetId: '1', recordId: '2', detail } })
  // Taken by their order in the markup, so another button placed before them would make `save` tap
  // the wrong one.
  const [cancel, save] = editor.findAll('.van-button')
  const tap = async (button: typeof save) => {
    await button.trigger('click')
    await flushPromises()
  }
  return {
    editor,
    isOpen: () => editor.getComponent({ name: 'PopupCard' }).props('show'),
    save: () => tap(save),
    cancel: () => tap(cancel),
    sent: () =>
      calls.flatMap(({ body }) => (body as { items?: object[] } | undefined)?.items ?? []),
  }
}

it('saves no empty score, and no old one of a subject that a colleague has corrected', async () => {
  const { editor, save, sent, isOpen } = open({ items: [item('语文', 95), item('数学', 0, true)] })
  await editor.get('[aria-label=数学缺考]').trigger('click')
  await save()
  // Switching the absence off leaves 数学 without a score, so the save ends with a toast and sends
  // no items.
  expect([shownToast(), sent()]).toEqual(['请输入数学成绩，或标记为缺考', []])
  await editor.get('#score-1').setValue('61.5')
  await save()
  expect(sent()).toMatchObject([item('语文', 95), item('数学', 61.5)])
  expect(isOpen()).toBe(false)
})

it('asks before the cross drops typed scores; 取消 means it', async () => {
  const { editor, cancel, isOpen } = open()
  await editor.get('#score-0').setValue('81')
  await editor.get('[aria-label=关闭]').trigger('click')
  // `splice(0)` empties the shared list while reading it, so the last check would see a further
  // question.
  expect([isOpen(), dialogs.modals.splice(0)]).toMatchObject([true, [{ title: '确认退出' }]])
  await cancel()
  expect([isOpen(), dialogs.modals]).toEqual([false, []])
})

it('closes without a question after a switch', async () => {
  const { editor, isOpen } = open()
  await editor.get('[aria-label=语文缺考]').trigger('click')
  await editor.get('[aria-label=关闭]').trigger('click')
  expect([isOpen(), dialogs.modals]).toEqual([false, []])
})

it('puts a score back that was saved without a reply', async () => {
  const { editor, save, sent } = open({ items: [item('语文', 81)] })
  // The editor opened with 80 while the service already holds 81, so going back to 80 is still a
  // change to send.
  await editor.get('#score-0').setValue('81')
  await editor.get('#score-0').setValue('80')
  await save()
  expect(sent()).toMatchObject([item('语文', 80)])
})
