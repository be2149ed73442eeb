import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { stubService, type ServiceCall } from '@/testSupport'
import WorkList from './WorkList.vue'

it('requests with the current filter, all types after a refresh, and reports a failure', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isDown = false
  const calls = stubService(() =>
    isDown ? { code: 500 } : { code: 200, data: { records: [], current: 1, pages: 1 } },
  )
  const filter = { selectedQuesTypes: ['Checkin'], timeRangeValue: 'ALL', remark: '' }
  const list = mount(WorkList, { props: filter })
  await flushPromises()

  void list.setProps({ selectedQuesTypes: ['Comment'], remark: '小明' })
  await list.vm.resetPage()
  expect(await list.vm.resetPage(true)).toBe(true)
  isDown = true
  expect(await list.vm.resetPage()).toBe(false)
  expect(list.text()).toContain('加载失败')

  const searchOf = ({ body }: ServiceCall) => {
    const { pageNo, types, remark } = body as Record<string, unknown>
    return [pageNo, types, remark]
  }
  expect(calls.map(searchOf)).toEqual([
    [1, ['Checkin'], ''],
    [1, ['Comment'], '小明'],
    [1, [], '小明'],
    [1, ['Comment'], '小明'],
  ])
})
