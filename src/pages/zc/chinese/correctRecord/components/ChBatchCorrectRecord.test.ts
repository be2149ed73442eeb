import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ChBatchCorrectRecord from './ChBatchCorrectRecord.vue'

it('gives way to the latest batch when its own is gone, and follows the grading', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let status = 'Uploaded'
  const calls = stubService(({ path }) => {
    if (path.endsWith('/listByBatchId/gone')) return { code: 1002, msg: '批改记录不存在' }
    const sheet = { id: 's', batchId: 'b', name: '何佳怡', createTime: '', status }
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

  status = 'Corrected'
  await vi.advanceTimersByTimeAsync(10_000)
  expect(page.text()).toContain('批改完成')
  const count = calls.length
  await vi.advanceTimersByTimeAsync(30_000)
  expect(calls).toHaveLength(count)
})
