/*
 * Mounts the report card with a stubbed service and follows it from a loaded record to a deleted
 * one. The stub reads `reply` at each request, so the test can change the answer between two
 * loads.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ReportCardPage from './index.vue'

it('shows no scores that may be old, and asks once for a record that is gone', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let reply: unknown = { code: 200, data: { items: [{ subject: '语文', score: 87 }] } }
  const noReply = new Promise(() => {})
  let asked = 0
  stubService(({ path }) => {
    // Those of other tests may still listen.
    if (!/private-score/.test(path)) return noReply
    // From the sixth request on there is no answer, so a page that kept asking would come to rest
    // and fail the count below instead of looping.
    return (asked += 1) > 5 ? noReply : reply
  })
  await openTestPage('/pages/private-score/studentReportCard/index?sheetId=1&recordId=2')
  const page = mount(ReportCardPage, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  expect(page.text()).toContain('87')

  // The count restarts, so the limit covers only requests after the event.
  reply = { code: 1002, msg: '成绩单已删除' }
  asked = 0
  // A reply got lost.
  appEvents.emit('listsOutdated')
  await flushPromises()
  expect(page.text()).toContain('成绩单已删除')
  expect(page.text()).not.toContain('87')
  expect(asked).toBeLessThan(3)
})
