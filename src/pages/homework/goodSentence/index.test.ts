/*
 * Runs the page of extracted sentences against a stubbed service whose replies can get lost, and
 * checks that it shows what the service really holds. The stubs change their data before they
 * answer, so an action takes effect although the page sees a failure. Each test sets up its
 * service before openSentences, because mounting already loads the list.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import GoodSentences from './index.vue'

async function openSentences() {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await openTestPage('/pages/homework/goodSentence/index?homeworkId=7')
  // With teleport stubbed, what would be moved out of the page is rendered within it, where tap
  // can find a button such as 确定.
  const page = mount(GoodSentences, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  async function tap(name: string) {
    await page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  return { page, tap }
}

const lost = () => new Response('', { status: 502 })

it('shows the sentences that were extracted anew, also when the reply got lost', async () => {
  let sentence = '旧句子'
  stubService(({ path }) => {
    if (!path.includes('/extract/')) return { code: 200, data: [{ id: '1', sentence }] }
    sentence = '新句子'
    return lost()
  })
  const { page, tap } = await openSentences()
  // Forgets an earlier toast, so that the one checked below comes from the extraction.
  dialogs.toast = undefined
  await tap('重新提取')
  await tap('确定')
  expect(page.text()).toContain('新句子')
  expect(shownToast()).toBe('没有收到回复，可能已成功')
})

it.each([
  ['', () => ({ code: 200 })],
  [', whose reply gets lost,', lost],
])('deleting a sentence%s selects no other one again', async (_, deleted) => {
  let ids = ['1', '2', '3']
  stubService(({ method }) => {
    if (method === 'DELETE') {
      ids = ids.slice(1)
      return deleted()
    }
    return { code: 200, data: ids.map((id) => ({ id, sentence: `句子${id}` })) }
  })
  const { page, tap } = await openSentences()
  await tap('批量导出word')
  expect(page.text()).toContain('已选 3 条')
  // All three are selected at first. This tap takes out 3 and the deletion removes 1, so only 2 is
  // left; a count of 2 would mean that the reload had selected 3 again.
  await page.get('[aria-label=句子3]').trigger('click')
  await tap('删除')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(page.text()).toContain('已选 1 条')
})
