import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ScrollPage from './ScrollPage.vue'

interface Essay {
  id: number
  name: string
}

const onePage = (...names: string[]) => ({
  records: names.map((name, id) => ({ id, name })),
  current: 1,
  pages: 1,
})
const slots = { row: ({ row }: { row: unknown }) => (row as Essay).name }

it('never shows a failed load as an empty list, and loads again on a tap', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = vi.fn().mockRejectedValueOnce(new Error('offline'))
  load.mockResolvedValue(onePage('我的家乡', '春游'))
  const list = mount(ScrollPage, { props: { load }, slots })
  await flushPromises()
  expect(list.text()).toContain('加载失败')

  await list.get('button').trigger('click')
  await flushPromises()
  expect(list.text()).toBe('我的家乡春游')
  expect(load).toHaveBeenCalledTimes(2)
})

it('shows the empty state only after an empty reply', async () => {
  const load = vi.fn().mockResolvedValue({ records: [], current: 1, pages: 0 })
  const list = mount(ScrollPage, { props: { load, emptyText: '还没有作文' }, slots })
  expect(list.text()).not.toContain('还没有作文')
  await flushPromises()
  expect(list.text()).toBe('还没有作文')
})

it('lets the parent fetch the pages through an event and a shared list', async () => {
  const essays: Essay[] = []
  const list = mount(ScrollPage, { props: { modelValue: essays, pageSize: 10 } })
  expect(list.emitted('handleCurrentChange')).toEqual([[{ pageNo: 1, pageSize: 10 }]])
  list.vm.setPageData(onePage('我的家乡'))
  expect(essays).toMatchObject([{ name: '我的家乡' }])
  expect(list.vm.status).toBe('nomore')
})
