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

it('asks about no font and no words that the opener has, but keeps them for a closed app', async () => {
  await openTestPage('/pages/zc/chinese/pyToWord/showPage?zcType=PyToWord&of=1')
  let draft!: ReturnType<typeof useQuestionDraft<Question>>
  const setup = () => ((draft = useQuestionDraft('pyWord')), () => null)
  const page = mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => page.unmount())
  void draft.change((loaded) => (loaded.words = ['春天']))
  draft.form.value = await draft.beginSheet({ words: [], config: { title: '', font: 0 } })
  draft.form.value.config.font = 1
  await flushPromises()
  expect([hasUnsavedWork(), hasDrafts()]).toEqual([false, true])
  draft.form.value.config.title = '第一课'
  expect(hasUnsavedWork()).toBe(true)
})
