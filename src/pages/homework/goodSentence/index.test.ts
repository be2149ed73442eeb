import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import GoodSentences from './index.vue'

it.each([
  ['', () => ({ code: 200 })],
  [', whose reply gets lost,', () => new Response('', { status: 502 })],
])('deleting a sentence%s selects no other one again', async (_, deleted) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await openTestPage('/pages/homework/goodSentence/index?homeworkId=7')
  let ids = ['1', '2', '3']
  stubService(({ method }) => {
    if (method === 'DELETE') {
      ids = ids.slice(1)
      return deleted()
    }
    return { code: 200, data: ids.map((id) => ({ id, sentence: `句子${id}` })) }
  })
  const page = mount(GoodSentences, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  const tap = (name: string) =>
    page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  await tap('批量导出word')
  expect(page.text()).toContain('已选 3 条')
  await page.get('[aria-label=句子3]').trigger('click')
  await tap('删除')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(page.text()).toContain('已选 1 条')
})
