/*
 * Opens two shared pages while the service refuses each call for want of a login, and checks that
 * the visitor stays on the page and can read it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage, topRoute } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import CheckinPage from './clock/sharePage/index.vue'
import HomeworkPage from './smart/sharePage/index.vue'

it.each([
  ['pages/homework/clock/sharePage/index', CheckinPage, 'checkInId=7&title=晨读', '晨读'],
  ['pages/homework/smart/sharePage/index', HomeworkPage, 'homeworkId=7', '提交'],
])('%s stays open for parents, who have no session', async (path, view, query, text) => {
  const calls = stubService(() => ({ code: 2001, msg: '请先登录' }))
  await openTestPage(`/${path}?${query}`)
  const page = mount(view, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  // Without a call there would have been no refusal, and the unchanged route would prove nothing.
  expect(calls.length).toBeGreaterThan(0)
  expect(topRoute()).toBe(path)
  expect(page.text()).toContain(text)
})
