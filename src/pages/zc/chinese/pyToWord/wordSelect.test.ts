/*
 * Mounts the word-list page over a stubbed service and the test page stack. One test follows a
 * stored question from loading through a changed switch to the update request; the other sends
 * picked words to a new list and checks that they do not count as unsaved work.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PinyinWord } from '@/api/words/wordQuestions'
import { dialogs } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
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

it('changes the stored question on the way to its sheet', async () => {
  // Requests for details get the stored question, others an empty list.
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.includes('/detail/') ? question : [],
  }))
  await openTestPage('/pages/zc/chinese/pyToWord/wordSelect?zcId=7&type=PyToWord')
  const page = mount(WordSelect, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  await page.get('[role="switch"]').trigger('click')
  const buttons = page.findAll('button')
  await buttons.find((button) => button.text() === '下一步')!.trigger('click')
  // The sheet opens only some time after the tap, so the top page is polled until its query
  // carries the id.
  await expect.poll(() => topPage()!.query).toMatchObject({ id: '7', edit: 'true' })
  expect(dialogs.modals).toEqual([])
  const config = { ...question.config, isShowTextTitle: false }
  // Apart from loading, exactly one request may be made, and it must carry the whole question, not
  // just the changed setting.
  expect(calls.filter(({ path }) => !path.includes('/detail/'))).toEqual([
    expect.objectContaining({
      path: '/user/zc/question/pyWord/update/7',
      body: { ...question, config },
    }),
  ])
})

it('asks about no words that were only picked', async () => {
  await openTestPage('/pages/zc/chinese/wordTextSelect')
  const editor = await openPage('/pages/zc/chinese/pyToWord/wordSelect')
  // The page on top is now the editor, whose key lets the mounted component receive what is
  // emitted below.
  const page = mount(WordSelect, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  editor.emit('acceptTextListData', question.content)
  await flushPromises()
  expect([page.get('.summary b').text(), hasUnsavedWork()]).toEqual(['2', false])
})
