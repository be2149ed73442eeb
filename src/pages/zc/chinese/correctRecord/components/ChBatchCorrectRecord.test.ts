/*
 * Checks how the record of a batch keeps up with the service: what changes when the page is shown
 * again, and what it falls back on when its batch is gone. Each test stubs the service before it
 * mounts the component, because the first load starts with the mount.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ChBatchCorrectRecord from './ChBatchCorrectRecord.vue'

it('shows and offers what has been graded when the teacher comes back, and keeps her ticks', async () => {
  // The stub returns this same array each time, so a status changed later shows up in the next
  // reply.
  const sheets = ['Corrected', 'Uploaded'].map((status, id) => ({
    id: `${id}`,
    batchId: 'b',
    status,
  }))
  stubService(({ path }) => ({ code: 200, data: path.includes('/record/') ? sheets : [] }))
  await openTestPage('/pages/zc/chinese/correctRecord/index?quesId=q')
  const page = mount(ChBatchCorrectRecord, {
    props: { quesId: 'q', quesType: 'Dictation', quesName: '' },
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { teleport: true } },
  })
  await flushPromises()
  await page
    .findAll('button')
    .find((button) => button.text() === '导出')!
    .trigger('click')
  // Picks the first entry of the menu that the export button opened; the pupils can be ticked
  // after that.
  dialogs.actions!.answer(0)
  await flushPromises()
  const ticks = () => page.findAll('.pupil-cell').map((cell) => cell.attributes('aria-checked'))
  await page.get('.pupil-cell').trigger('click')
  // The sheet that isn't graded yet has no aria-checked at all, so it can't be ticked.
  expect(ticks()).toEqual(['true', undefined])

  sheets[1].status = 'Corrected'
  // Runs the hooks of the page by hand, as if the teacher left it and came back.
  const { hide, show } = topPage()!.hooks
  for (const hook of [hide, show]) hook.forEach((handler) => handler(0))
  await flushPromises()
  expect(page.get('table').text()).not.toContain('批改中')
  // The newly graded sheet is now on offer but unticked, and the earlier tick has survived the
  // reload.
  expect(ticks()).toEqual(['true', 'false'])
})

it('gives way to the latest batch when its own is gone', async () => {
  stubService(({ path }) => {
    if (path.endsWith('/listByBatchId/gone')) return { code: 1002, msg: '批改记录不存在' }
    // Only the named batch fails; the list of records still holds a sheet of batch "b" to go on
    // with.
    const sheet = { id: 's', batchId: 'b', name: '何佳怡', createTime: '', status: 'Uploaded' }
    return { code: 200, data: path.includes('/record/') ? [sheet] : [] }
  })
  await openTestPage('/pages/zc/chinese/correctRecord/index?quesId=q')
  const page = mount(ChBatchCorrectRecord, {
    props: { quesId: 'q', quesType: 'Dictation', quesName: '', batchId: 'gone' },
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { teleport: true } },
  })
  await flushPromises()
  expect(page.text()).toContain('何佳怡')
  expect(page.text()).toContain('批改中')
})
