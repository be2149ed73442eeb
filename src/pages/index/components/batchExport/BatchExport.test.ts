/*
 * Exports whole days through the dialog's buttons and compares the requests. Essays go to a
 * different path once PDF is chosen; word exercises have a path of their own.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import BatchExport from './BatchExport.vue'

it('exports a whole day of essays as chosen, and of word exercises as PDF', async () => {
  // The code stands for a day without records, as the toast at the end shows.
  const calls = stubService(() => ({ code: 1002 }))
  const exports = mount(BatchExport)
  const tap = async (name: string) => {
    const buttons = exports.findAll('button')
    await buttons.find((button) => button.text().startsWith(name))!.trigger('click')
    await flushPromises()
  }
  exports.vm.open()
  await flushPromises()
  await tap('导出今日全部作文')
  await tap('PDF')
  await tap('导出昨日全部作文')
  await tap('Word')
  await tap('字词批改')
  expect(exports.text()).toContain('导出PDF格式')
  await tap('导出今日全部作业')
  await tap('作文批改')
  // PDF is still named back among the essays, although Word was the last format tapped.
  expect(exports.text()).toContain('导出PDF格式')

  // No ids are sent: `duration` alone says which works are meant.
  const essays = { ids: [], homeworkId: null }
  expect(calls.map(({ path, body }) => [path, body])).toEqual([
    ['/user/record/export/batch/exec/v2', { ...essays, duration: 'Today' }],
    ['/user/record/export/batch/pdf', { ...essays, duration: 'Yesterday' }],
    ['/user/zc/v2/export/batchByIds', { duration: 'Today', ids: [] }],
  ])
  expect(dialogs.toast!.text).toBe('没有可导出的批改记录')
})
