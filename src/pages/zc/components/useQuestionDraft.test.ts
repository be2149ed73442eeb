/*
 * Follows a question draft through a mounted page that renders nothing, to see what counts as
 * unsaved work and what outlives the page. One test sends words from an opener to a sheet; the
 * other edits a saved question, unmounts the page and mounts it again.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import { hasDrafts } from '@/platform/drafts'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { openTestPage } from '@/testSupport'
import { useQuestionDraft } from './useQuestionDraft'

interface Question {
  words: string[]
  config: { title: string; font: number }
}

/** Without a session, unmounting the page is like closing the app. */
function mountDraft() {
  let draft!: ReturnType<typeof useQuestionDraft<Question>>
  const setup = () => ((draft = useQuestionDraft('pyWord')), () => null)
  const page = mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => page.unmount())
  return { draft, page }
}

it('asks about no font and no words that the opener has, but keeps them for a closed app', async () => {
  await openTestPage('/pages/zc/chinese/pyToWord/showPage?zcType=PyToWord&of=1')
  const { draft } = mountDraft()
  // Sent before `beginSheet`, so it is held in a promise; `beginSheet` waits for that because the
  // address has `of`.
  void draft.change((loaded) => (loaded.words = ['春天']))
  draft.form.value = await draft.beginSheet({ words: [], config: { title: '', font: 0 } })
  draft.form.value.config.font = 1
  await flushPromises()
  // Of `config` only the title counts as work, so the new font leaves nothing unsaved although a
  // draft exists.
  expect([hasUnsavedWork(), hasDrafts()]).toEqual([false, true])
  draft.form.value.config.title = '第一课'
  expect(hasUnsavedWork()).toBe(true)
})

it('brings the changes of a saved question back after a closed app', async () => {
  await openTestPage('/pages/zc/chinese/pyToWord/wordSelect?zcId=1')
  // A new object each time: a shared one could bring 夏天 back without any draft.
  const load = (): Question => ({ words: ['春天'], config: { title: '', font: 0 } })
  const { draft, page } = mountDraft()
  draft.form.value = await draft.begin(load())
  draft.form.value.words.push('夏天')
  await flushPromises()
  page.unmount()
  expect((await mountDraft().draft.begin(load())).words).toEqual(['春天', '夏天'])
})
