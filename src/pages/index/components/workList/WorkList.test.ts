import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { stubService, type ServiceCall } from '@/testSupport'
import WorkList from './WorkList.vue'

it('requests with the current filter, only page 1 for all types after a refresh', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isDown = false
  const calls = stubService(({ body }) => {
    const { pageNo } = body as { pageNo: number }
    return isDown ? { code: 500 } : { code: 200, data: { records: [], current: pageNo, pages: 2 } }
  })
  const filter = { selectedQuesTypes: ['Checkin'], timeRangeValue: 'ALL', remark: '' }
  const list = mount(WorkList, { props: filter })
  await flushPromises()

  void list.setProps({ selectedQuesTypes: ['Comment'], remark: '小明' })
  await list.vm.resetPage()
  await flushPromises()
  isDown = true
  expect(await list.vm.resetPage({ allTypes: true })).toBe(false)
  expect(list.text()).toContain('加载失败')
  isDown = false
  expect(await list.vm.resetPage({ allTypes: true, keepsRows: true })).toBe(true)
  await flushPromises()

  const searchOf = ({ body }: ServiceCall) => {
    const { pageNo, types, remark } = body as Record<string, unknown>
    return [pageNo, types, remark]
  }
  expect(calls.map(searchOf)).toEqual([
    [1, ['Checkin'], ''],
    [2, ['Checkin'], ''],
    [1, ['Comment'], '小明'],
    [2, ['Comment'], '小明'],
    [1, [], '小明'],
    [1, [], '小明'],
    [2, ['Comment'], '小明'],
  ])
})
