import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import EnDictationEntry from '@/pages/zc/english/components/EnDictationEntry.vue'
import { relaunch } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import EnDictation from './index.vue'

it('opens no word list above another page that she has gone to meanwhile', async () => {
  const reply = { code: 200, data: { name: '单词听写', text: 'apple' } }
  const replies: Array<(reply: object) => void> = []
  stubService(() => new Promise((resolve) => replies.push(resolve)))
  await openTestPage('/pages/zc/english/dictation/index?quesId=7')
  const page = mount(EnDictation, {
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  replies[0](reply)
  await flushPromises()
  page.getComponent(EnDictationEntry).vm.$emit('handleSubmit', 'apple\npear')
  await flushPromises()
  await relaunch('/pages/my/index')
  page.unmount()
  replies[1](reply)
  await flushPromises()
  expect(topPage()!.route.path).toBe('pages/my/index')
})
