/*
 * Deletes a batch from the sheet while the reply that the question waits for is held back, so that
 * the page can be left in between. The dialog must appear only if the teacher stayed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { relaunch } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import BatchSheet from './BatchSheet.vue'

it.each([
  [true, 0],
  [false, 1],
])('asks on its own page before a batch is deleted; left meanwhile: %s', async (leaves, asked) => {
  await openTestPage('/pages/zc/chinese/correctRecord/index?quesId=5')
  let reply!: (works: object) => void
  // The batch's works stay pending until `reply` is called; other requests get one record at once.
  stubService(({ path }) =>
    path.includes('/listByBatchId/')
      ? new Promise((resolve) => (reply = resolve))
      : { code: 200, data: { records: [{ id: '3', createTime: '' }], total: 1 } },
  )
  const sheet = mount(BatchSheet, {
    props: { show: true, quesId: '5' },
    global: { provide: { [pageKey as symbol]: topPage() }, stubs: { teleport: true } },
  })
  await flushPromises()
  await sheet.get('[aria-label=删除批次]').trigger('click')
  await flushPromises()
  if (leaves) await relaunch('/pages/my/index')
  reply({ code: 200, data: [{ id: '1' }] })
  await flushPromises()
  // Splice empties the shared list as it is counted, so no dialog is left for a later case.
  expect(dialogs.modals.splice(0)).toHaveLength(asked)
})
