import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { topRoute } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage } from '@/testSupport'
import { useQuestionDraft } from './useQuestionDraft'

it('opens the list on top of a sheet, whose step before has her words, when she looks there', async () => {
  await openTestPage('/pages/zc/chinese/pyToWord/showPage?zcType=PyToWord&of=1')
  let draft!: ReturnType<typeof useQuestionDraft<{ name: string }>>
  const setup = () => ((draft = useQuestionDraft('pyWord')), () => null)
  const page = mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => page.unmount())
  draft.form.value = await draft.begin({ name: '看拼音写词语' })

  const save = () => draft.send(() => Promise.reject(new Error('no reply'))).catch(() => {})
  await save()
  const again = save()
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await again
  expect(topRoute()).toBe('pages/index/ZcQuestionPage/index')
})
