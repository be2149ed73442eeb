import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ChBatchCorrectRecord from './ChBatchCorrectRecord.vue'

it('gives way to the latest batch when its own is gone', async () => {
  stubService(({ path }) => {
    if (path.endsWith('/listByBatchId/gone')) return { code: 1002, msg: '批改记录不存在' }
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
