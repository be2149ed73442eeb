import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PinyinWord } from '@/api/words/wordQuestions'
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

it.each([
  ['leaves a printed question as it is', false, 0],
  ['saves a changed one', true, 1],
])('%s on the way to its sheet', async (_, isChanged, saves) => {
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.includes('/detail/') ? question : [],
  }))
  await openTestPage('/pages/zc/chinese/pyToWord/wordSelect?zcId=7&type=PyToWord')
  const page = mount(WordSelect, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  if (isChanged) await page.get('[role="switch"]').trigger('click')
  const buttons = page.findAll('button')
  await buttons.find((button) => button.text() === '下一步')!.trigger('click')
  await flushPromises()
  await expect.poll(() => topPage()!.route.path).toBe('pages/zc/chinese/pyToWord/showPage')
  expect(calls.filter(({ path }) => path.endsWith('/pyWord/update/7'))).toHaveLength(saves)
})
