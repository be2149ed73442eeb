/*
 * Mounts the page on a test page stack, waits for the sheet's name, then sets off a second load
 * that never ends.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import GradeDetails from './index.vue'

it('stays as it is while it loads again, so that a teacher keeps her place', async () => {
  const sheet = { name: '期中考试', classId: 1 }
  let reply: unknown = { code: 200, data: { sheet, records: [] } }
  stubService(() => reply)
  await openTestPage('/pages/private-score/gradeDetails/index?sheetId=1')
  const page = mount(GradeDetails, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await expect.poll(() => page.text()).toContain('期中考试')
  // A promise that never settles keeps the page loading, so the name found below can only be what
  // was shown before.
  reply = new Promise(() => {})
  appEvents.emit('listsOutdated')
  await flushPromises()
  expect(page.text()).toContain('期中考试')
  page.unmount()
})
