/*
 * Taps the first answer sheet and compares where that leads: to the tool's web page, to the hint
 * to use a computer, to the login page or to an error toast. `openPage` is replaced, so its
 * argument is checked and no page opens.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import * as pages from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import ChooseAnswerSheet from './index.vue'

/**
 * Has a query of its own, so an address passed on without encoding would not match.
 */
const html = 'https://a.cn/?b=1&c=2'

// A tool needs both an address and `isCompatible` to open here; the second and third cases each
// lack one.
it.each([
  [
    { htmlUrl: html, isCompatible: true, name: '填涂' },
    `/pages/agent/html/index?htmlUrl=${encodeURIComponent(html)}`,
  ],
  [{ htmlUrl: '', isCompatible: true }, '/pages/agent/useOnComputer/index?agentName='],
  [{ htmlUrl: html, name: 'A&B' }, '/pages/agent/useOnComputer/index?agentName=A%26B'],
  [undefined, '出错了，请稍后重试'],
  ['signed out', '/pages/login/index'],
])('opens the tool of an answer sheet: %j leads to %s', async (data, outcome) => {
  const expireTime = data === 'signed out' ? 0 : Date.now() + 60_000
  useUserStore().setLoginInfo({ token: 'a', expireTime, userInfo: { id: 1 } })
  const calls = stubService(() => (data ? { code: 200, data } : { code: 500 }))
  await openTestPage('/pages/index/chooseAnswerSheet/index')
  const opened = vi.spyOn(pages, 'openPage').mockResolvedValue(undefined as never)
  const page = mount(ChooseAnswerSheet, {
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
  await page.findAll('.sheet')[0].trigger('click')
  await flushPromises()
  // When no page was opened, the toast's text is compared instead.
  expect(opened.mock.lastCall?.[0] ?? dialogs.toast?.text).toBe(outcome)
  // Signed out, the tap must not reach the service at all.
  expect(calls.map(({ path }) => path)).toEqual(
    data === 'signed out' ? [] : ['/user/agent/teaching/agent/detail/2021258258204225537'],
  )
})
