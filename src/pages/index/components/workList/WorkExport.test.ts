/*
 * Checks the end of the question asked before a batch is exported: a line counting the failed
 * works, or nothing more when none failed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import type { BatchItem } from './batchItem'
import WorkExport from './WorkExport.vue'

it.each([
  [['Corrected', 'CorrectFailed', 'CorrectFailed'], '\n2份批改失败，不会导出'],
  [['Corrected'], '）'],
])('tells what an export of works that are %j leaves out', async (statuses, end) => {
  await openTestPage('/pages/index/index')
  const data = statuses.map((status, id) => ({ id, status }))
  stubService(({ path }) => ({
    code: 200,
    data: path.includes('listByBatchId') ? data : undefined,
  }))
  // The same in both cases, so the 2 in the first can come only from the statuses of the listed
  // works.
  const batchInfo = { id: '3', correctType: 'Dictation', correctedNum: 3, totalNum: 3 }
  mount(WorkExport).vm.exportBatch({ batchInfo } as BatchItem)
  await flushPromises()
  const [told] = dialogs.modals.splice(0)
  expect(told.content!.endsWith(end)).toBe(true)
})
