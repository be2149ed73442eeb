/*
 * Opens six pages with stored questions that lack fields, and expects a usable page that shows no
 * trace of the gaps. `open` stubs the service, puts the address on the stack and mounts the
 * component, in this order, since the page needs both once it is mounted. Each kind of gap is
 * tried on each page; an empty reply must show up as a failure instead.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import PinyinSheet from '@/pages/zc/chinese/pyToWord/showPage.vue'
import PinyinWords from '@/pages/zc/chinese/pyToWord/wordSelect.vue'
import SceneSheet from '@/pages/zc/chinese/scene/showPage.vue'
import PassageSheet from '@/pages/zc/chinese/textBlank/showPage.vue'
import TranslationSheet from '@/pages/zc/english/translation/showPage.vue'
import EnglishWords from '@/pages/zc/english/wordSelect.vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'

const pages: Array<[string, Component]> = [
  ['chinese/pyToWord/showPage', PinyinSheet],
  ['chinese/pyToWord/wordSelect', PinyinWords],
  ['chinese/scene/showPage', SceneSheet],
  ['chinese/textBlank/showPage', PassageSheet],
  ['english/translation/showPage', TranslationSheet],
  ['english/wordSelect', EnglishWords],
]
const questions = [
  { id: '7' },
  { id: '7', content: null, engWordList: null, config: null },
  { id: '7', content: [], engWordList: [], config: { size: null } },
  {
    id: '7',
    content: [{}, { wordList: [{ word: null }, { word: '春天' }], textMark: null }],
    engWordList: [{ word: null, chinese: null }],
  },
]

async function open(path: string, page: Component, data: object) {
  // A copy for each request: `completeQuestion` fills the gaps in the very object that it is
  // given, and the rows share theirs between pages.
  stubService(() => ({ code: 200, data: structuredClone(data) }))
  // One address serves all the pages, whichever of `id` and `zcId` they read.
  await openTestPage(`/pages/zc/${path}?id=7&zcId=7&type=EnTranslation`)
  const opened = mount(page, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  return opened
}

it.each(pages.flatMap(([path, page]) => questions.map((data) => ({ path, page, data }))))(
  '$path opens a question with gaps: $data',
  async ({ path, page, data }) => {
    const opened = await open(path, page, data)
    expect(opened.findAll('.van-button--primary').map((button) => button.text())).not.toEqual([])
    // A gap that reached the template would show up as one of these words.
    expect(opened.html()).not.toMatch(/加载失败|undefined|null|NaN/)
  },
)

// The last page, `english/wordSelect`, is not part of this check.
it.each(pages.slice(0, 5))('%s takes an empty reply for a failure', async (path, page) => {
  const opened = await open(path, page, {})
  expect(opened.text()).toContain('加载失败')
})
