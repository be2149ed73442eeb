import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import HomePage from './index.vue'

it('requests the list first, then the tiles, then what the first screen does not show', async () => {
  await openTestPage('/pages/index/index')
  useUserStore().setLoginInfo({
    token: 'token',
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  })
  const calls = stubService(() => new Promise(() => {}))
  mount(HomePage, { global: { provide: { [pageKey as symbol]: topPage()! } } })

  const wanted = ['/homePage', '/homeTopTool', '/identify/stages']
  const requested = calls.flatMap(
    ({ path }) => wanted.find((end) => path.split('?')[0].endsWith(end)) ?? [],
  )
  expect(requested).toEqual(wanted)
  expect(calls[0].path).toMatch(/homePage$/)
})
