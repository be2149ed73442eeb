import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PinyinWord } from '@/api/words/wordQuestions'
import { dialogs } from '@/platform/dialogs'
import { navigateBackOrHome } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { newPinyinQuestion } from './newPinyinQuestion'
import WordSelect from './wordSelect.vue'

const words = ['春天', '燕子'].map((word): PinyinWord => ({
  word,
  pinyin: '',
  charList: [],
  pinyinList: [],
}))
const question = { ...newPinyinQuestion(), content: [{ textName: '春', wordList: words }] }

async function openEditor(homework: object[] = []) {
  const calls = stubService(({ path }) => {
    if (path.includes('/detail/')) return { code: 200, data: question }
    return { code: 200, data: path.includes('listByZcQuestion') ? homework : [{ id: '5' }] }
  })
  await openTestPage('/pages/zc/chinese/pyToWord/wordSelect?zcId=7&type=PyToWord')
  const page = mount(WordSelect, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  const goOn = async () => {
    const buttons = page.findAll('button')
    await buttons.find((button) => button.text() === '下一步')!.trigger('click')
    await flushPromises()
    dialogs.modals[0]?.answer('refused')
    await expect.poll(() => topPage()!.route.path).toBe('pages/zc/chinese/pyToWord/showPage')
    return topPage()!.query
  }
  const change = () => page.get('[role="switch"]').trigger('click')
  return { calls, goOn, change }
}

it.each([
  ['leaves a printed question as it is', false, 0],
  ['saves a changed one', true, 1],
])('%s on the way to its sheet', async (_, isChanged, saves) => {
  const { calls, goOn, change } = await openEditor()
  if (isChanged) await change()
  await goOn()
  expect(calls.filter(({ path }) => path.endsWith('/pyWord/update/7'))).toHaveLength(saves)
})

it('tells the sheet what she has decided about homework, also after a look back', async () => {
  const { goOn, change } = await openEditor([{ id: '9' }])
  await change()
  expect(await goOn()).toMatchObject({ id: '7', decided: 'true' })
  await navigateBackOrHome()
  await expect.poll(() => topPage()!.route.path).toContain('wordSelect')
  expect(await goOn()).toMatchObject({ id: '7', decided: 'true' })
})
