import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import PublishPage from './publish.vue'

it('shows that parents see the results, although the reply got lost', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const session = { token: 'a', expireTime: Date.now() + 60_000, userInfo: { id: 1 } }
  useUserStore().setLoginInfo(session)
  let published = false
  stubService(({ method, path }) => {
    if (path.endsWith('/jwt/token')) return { code: 200, data: 'card' }
    if (method === 'GET') return { data: { published } }
    published = true
    throw new Error('no reply')
  })
  await openTestPage('/pages/agent/answer-sheet-exam/publish?examConfigId=1&classId=2')
  const page = mount(PublishPage, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  const publish = page.findAll('button').find((button) => button.text() === '发布给家长')!
  await publish.trigger('click')
  await vi.waitFor(() => expect(page.text()).toContain('撤回发布'))
})
