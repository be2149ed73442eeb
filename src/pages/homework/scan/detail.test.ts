import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import BatchActions from './components/detail/BatchActions.vue'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ScanDetail from './detail.vue'

it('keeps the picked pupils when they could not be registered', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isOnline = true
  const pupils = ['小明', '小红'].map((studentName, index) => ({
    studentId: `${index + 1}`,
    studentName,
    submitStatus: '0',
  }))
  stubService(({ path }) => {
    if (!isOnline) return { code: 500, msg: '系统繁忙' }
    return { code: 200, data: /detail/i.test(path) ? { id: '7', title: '抄写' } : pupils }
  })
  await openTestPage('/pages/homework/scan/detail?homeworkId=7')
  const page = mount(ScanDetail, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => page.unmount())
  await flushPromises()
  const batch = page.getComponent(BatchActions)
  const tap = async (name: string, within: typeof batch | typeof page = batch) => {
    await within
      .findAll('button')
      .find((button) => button.text().includes(name))!
      .trigger('click')
    await flushPromises()
  }
  await tap('批量登记', page)
  await tap('小明')
  isOnline = false
  await tap('确认')
  expect([dialogs.toast?.text, batch.vm.isOpen()]).toEqual(['系统繁忙', true])
  isOnline = true
  await tap('确认')
  expect([dialogs.toast?.text, batch.vm.isOpen()]).toEqual(['小明：已交', false])
})
