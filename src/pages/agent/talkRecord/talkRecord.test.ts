/*
 * Shows the list of chats twice, as on opening it and on coming back from a chat, and checks that
 * the second showing does not shorten it. The page is mounted with the top page's key, so that the
 * test can run its `show` hooks by hand.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { PageRequest } from '@/api/paging'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import TalkRecord from './index.vue'

it('keeps the chats that a teacher has scrolled to, when she comes back from one', async () => {
  let isBack = false
  stubService(({ path, body }) => {
    if (!path.includes('/chat/page')) return new Promise(() => {})
    const { pageNo, pageSize } = body as PageRequest
    // On the return page 2 never arrives. If page 1 replaced the list as soon as it came, fewer
    // than 30 chats would be left.
    if (pageNo === 2 && isBack) return new Promise(() => {})
    const records = Array.from({ length: pageSize }, (_, index) => ({ id: `${pageNo}-${index}` }))
    return { code: 200, data: { records, current: pageNo, pages: 3 } }
  })
  await openTestPage('/pages/agent/talkRecord/index')
  const page = mount(TalkRecord, { global: { provide: { [pageKey as symbol]: topPage() } } })
  async function show() {
    topPage()!.hooks.show.forEach((run) => run(0))
    await flushPromises()
  }
  await show()
  await expect.poll(() => page.findAll('.chat').length).toBe(30)
  isBack = true
  await show()
  // Those of page 1 alone would take her to the top.
  expect(page.findAll('.chat')).toHaveLength(30)
})
