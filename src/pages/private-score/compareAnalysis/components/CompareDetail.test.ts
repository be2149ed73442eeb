/*
 * Mounts the component over a stubbed service and checks that changed props send a second request,
 * whose failure replaces the first result.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import CompareDetail from './CompareDetail.vue'

it('compares again when it is asked for other sheets, and shows no earlier result for them', async () => {
  let reply: object = { code: 200, data: { sheets: [{ id: '1', className: '苹果班' }] } }
  const calls = stubService(() => reply)
  const requestBody = { classId: 7, subjects: ['语文'], sheetIds: ['1', '2'], columnMapping: {} }
  const detail = mount(CompareDetail, { props: { requestBody, className: '' } })
  await flushPromises()
  expect(detail.text()).toContain('苹果班')
  // The stub's closure reads `reply` when it is called, so the failure must be in place before
  // `setProps` starts the second request.
  reply = { code: 500, msg: '成绩单已删除' }
  const other = { ...requestBody, sheetIds: ['1', '3'] }
  await detail.setProps({ requestBody: other })
  await flushPromises()
  expect(calls.map(({ body }) => body)).toEqual([requestBody, other])
  expect(detail.text()).toContain('成绩单已删除')
  expect(detail.text()).not.toContain('苹果班')
})
