/*
 * Drives the filter dialog through its buttons, and reads its state from the pressed chips and the
 * `confirm` event. The tests share one reply for the time ranges, which the last of them swaps to
 * make loading fail and then succeed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import FilterModal from './FilterModal.vue'

const filterItems = [
  { id: 'Zw', label: '作文' },
  { id: 'Zc', label: '字词' },
  { id: 'Ck', label: '打卡' },
]
let times = { code: 200, data: [{ label: '近一周', value: 'WEEK' }] }
// The stub reads `times` at each request, so assigning another reply takes effect without a new
// stub.
beforeEach(() => void stubService(() => times))

async function openFilter(initialSelection: string[] | null, props = {}) {
  const filter = mount(FilterModal, { props: { filterItems, initialSelection, ...props } })
  filter.vm.open()
  await flushPromises()
  const tap = (name: string) =>
    filter
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  // Covers kinds and times alike, so a chosen time appears in the same list, after the kinds.
  const marked = () => filter.findAll('[aria-pressed=true]').map((chip) => chip.text())
  return { filter, tap, marked }
}

it('marks every kind without a choice, and emits only a real restriction', async () => {
  const { filter, tap, marked } = await openFilter(null)
  // Null marks the three kinds and the chip for all of them; the time `ALL` marks no chip.
  expect(marked()).toEqual(['全部类型', '作文', '字词', '打卡'])
  await tap('确定')
  expect(filter.emitted('confirm')).toEqual([[null, '', 'ALL', '全部时间']])

  filter.vm.open()
  // Everything was chosen, so this tap takes 作文 away and leaves `Zc` and `Ck`.
  await tap('作文')
  await tap('近一周')
  await filter.get('input').setValue('王小明')
  await tap('确定')
  expect(filter.emitted('confirm')![1]).toEqual([['Zc', 'Ck'], '王小明', 'WEEK', '近一周'])
})

it('follows a choice that arrives while it is open', async () => {
  const { filter, marked } = await openFilter([])
  // An empty list means no kind, unlike null.
  expect(marked()).toEqual([])
  await filter.setProps({ initialSelection: ['Zc'], initialTime: 'WEEK', searchKeyword: '王' })
  expect(marked()).toEqual(['字词', '近一周'])
  expect(filter.get('input').element.value).toBe('王')
})

it('requires at least one kind, and resets after closing', async () => {
  const { filter, tap, marked } = await openFilter(['Zc'], { searchKeyword: '王' })
  // Takes away the one chosen kind, so confirming must be refused.
  await tap('字词')
  await tap('确定')
  expect(dialogs.toast!.text).toBe('请至少选择一个任务类型')
  expect(filter.emitted('confirm')).toBeUndefined()

  filter.vm.close()
  filter.vm.open()
  await flushPromises()
  // The rejected change is dropped: opening again starts from `initialSelection`.
  expect(marked()).toEqual(['字词'])
  await tap('重置')
  // Three kinds and the chip for all. Resetting also clears the search text, although the prop
  // still holds 王.
  expect(marked()).toHaveLength(4)
  expect(filter.get('input').element.value).toBe('')
})

it('offers to load the times again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const [working, broken] = [times, { ...times, code: 500 }]
  // Must come before the dialog opens, since that is when the times are requested.
  times = broken
  const { tap, marked } = await openFilter(null)
  times = working
  await tap('重试')
  await flushPromises()
  // This chip exists only once the second request has succeeded.
  await tap('近一周')
  expect(marked()).toContain('近一周')
})
