/*
 * Fills in the dictation page, saves with its button, and checks the dialogs and requests that
 * follow. `open` needs a stubbed service and an opened page beforehand, because mounting provides
 * the top page and lets the first load run.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import WordTextSelect from '@/pages/zc/components/texts/WordTextSelect.vue'
import ShowPage from './showPage.vue'

async function open() {
  // The bottom sheet is reduced to its slot, so its content renders without the sheet's own
  // behaviour. The stubbed word picker can still be found as a component.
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

it('asks before it saves the words without the passage on the other tab', async () => {
  const calls = stubService(() => ({ code: 200, data: {} }))
  await openTestPage('/pages/zc/chinese/dictation/showPage')
  const { page, save } = await open()
  // The text fields of both tabs are in the page together, so both can be filled without a change
  // of tab.
  const [words, passage] = page.findAll('textarea')
  await words.setValue('海洋')
  await passage.setValue('床前明月光')
  await save()
  expect(dialogs.modals[0].content).toContain('“课文默写”的内容会丢失')
  dialogs.modals[0].answer('refused')
  // The closed sheet doesn't follow to the other tab, where it would open another one.
  await page.findAll('[role=tab]')[1].trigger('click')
  expect(page.findComponent(WordTextSelect).exists()).toBe(true)
  await flushPromises()
  expect(calls.filter(({ path }) => path.includes('/question/'))).toEqual([])
})

it('changes the stored dictation, and keeps what else the service has sent', async () => {
  // `grade` has no place in DictationForm, so it reaches the update only if the page merges its
  // changes into the stored question.
  const stored = { id: '7', type: 'Dictation', name: '海', text: '海洋', grade: 3 }
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.includes('/detail/') && stored,
  }))
  await openTestPage('/pages/zc/chinese/dictation/showPage?zcId=7')
  const { page, save } = await open()
  await page.get('textarea').setValue('三人行，必有我师\n海洋')
  await save()
  // The other tab is empty, so nothing would be lost and no question may appear.
  expect(dialogs.modals).toEqual([])
  // The first call fetched the question. The typed line end is sent as a blank, and the name stays
  // because it is no tab's own.
  expect(calls[1]).toMatchObject({
    path: '/user/zc/question/dictation/update/7',
    body: { ...stored, text: '三人行，必有我师 海洋' },
  })
})
