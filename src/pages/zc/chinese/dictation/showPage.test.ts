import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import WordTextSelect from '@/pages/zc/components/texts/WordTextSelect.vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import ShowPage from './showPage.vue'

async function open() {
  const page = mount(ShowPage, {
    global: {
      provide: { [pageKey as symbol]: topPage() },
      stubs: { teleport: true, BottomSheet: { template: '<slot />' }, WordTextSelect: true },
    },
  })
  await flushPromises()
  const save = async () => {
    const buttons = page.findAll('button')
    await buttons.find((button) => button.text() === '保存题目')!.trigger('click')
    await flushPromises()
  }
  return { page, save }
}

it('keeps a word of a textbook whole after a closed app, though it has a comma', async () => {
  const calls = stubService(() => ({ code: 200, data: {} }))
  await openTestPage('/pages/zc/chinese/dictation/showPage')
  const { page: closed } = await open()
  const wordList = [{ word: '三人行，必有我师' }, { word: '温故' }]
  closed.getComponent(WordTextSelect).vm.$emit('submit', [{ wordList }])
  await flushPromises()
  closed.unmount()

  const { save } = await open()
  await save()
  expect(calls.at(-1)!.body).toMatchObject({ text: '三人行，必有我师 温故' })
})

it('asks before it saves the words without the passage on the other tab', async () => {
  const calls = stubService(() => ({ code: 200, data: {} }))
  await openTestPage('/pages/zc/chinese/dictation/showPage')
  const { page, save } = await open()
  const [words, passage] = page.findAll('textarea')
  await words.setValue('海洋')
  await passage.setValue('床前明月光')
  await save()
  expect(dialogs.modals[0].content).toContain('“课文默写”的内容会丢失')
  dialogs.modals[0].answer('refused')
  await flushPromises()
  expect(calls.filter(({ path }) => path.includes('/question/'))).toEqual([])
})

it.each([
  ['its words change', 1, 1],
  ['it only gets another name', 0, 0],
])('asks what becomes of the homework of a saved dictation: %s', async (_, field, questions) => {
  stubService(({ path }) => {
    const isList = path.includes('listByZcQuestion') || path.includes('/class')
    return {
      code: 200,
      data: isList ? [{ id: 1 }] : { type: 'Dictation', name: '海', text: '海洋' },
    }
  })
  await openTestPage('/pages/zc/chinese/dictation/showPage?zcId=7')
  const { page, save } = await open()
  await page.findAll('input, textarea')[field].setValue('第一课')
  await save()
  expect(dialogs.modals).toHaveLength(questions)
  dialogs.modals[0]?.answer('dismissed')
})
