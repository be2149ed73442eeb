import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import WordTextSelect from '@/pages/zc/components/texts/WordTextSelect.vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ShowPage from './showPage.vue'

it('keeps a word of a textbook whole after a closed app, though it has a comma', async () => {
  const calls = stubService(() => ({ code: 200, data: {} }))
  await openTestPage('/pages/zc/chinese/dictation/showPage')
  const open = async () => {
    const page = mount(ShowPage, {
      global: {
        provide: { [pageKey as symbol]: topPage() },
        stubs: { teleport: true, BottomSheet: { template: '<slot />' }, WordTextSelect: true },
      },
    })
    await flushPromises()
    return page
  }
  const closed = await open()
  const wordList = [{ word: '三人行，必有我师' }, { word: '温故' }]
  closed.getComponent(WordTextSelect).vm.$emit('submit', [{ wordList }])
  await flushPromises()
  closed.unmount()

  const page = await open()
  await page
    .findAll('button')
    .find((button) => button.text() === '保存题目')!
    .trigger('click')
  await flushPromises()
  expect(calls.at(-1)!.body).toMatchObject({ text: '三人行，必有我师 温故' })
})
