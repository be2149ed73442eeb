import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { stubService } from '@/testSupport'
import ScoreEditor from './ScoreEditor.vue'

it.each([
  ['a lost reply', new Response('', { status: 502 }), 1],
  ['a refusal', { code: 400, msg: '成绩单已删除' }, undefined],
])('after %s, the page knows whether its scores may be old', async (_, reply, times) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  stubService(() => reply)
  const editor = mount(ScoreEditor, {
    props: { sheetId: '1', recordId: '2', detail: { items: [{ subject: '语文', score: 90 }] } },
    global: { stubs: { PopupCard: { template: '<div><slot /></div>' } } },
  })
  await editor.get('form').trigger('submit')
  await flushPromises()
  expect(editor.emitted('changed')?.length).toBe(times)
})
