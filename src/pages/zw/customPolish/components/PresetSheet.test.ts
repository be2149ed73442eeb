/*
 * Mounts the preset sheet against a stubbed service: an empty, null or absent list gives the same
 * empty notice, while a refusal shows the service's own message.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import PresetSheet from './PresetSheet.vue'

it.each([
  [{ code: 200, data: [] }, '还没有常用要求'],
  [{ code: 200, data: null }, '还没有常用要求'],
  [{ code: 200 }, '还没有常用要求'],
  [{ code: 500, msg: '系统繁忙' }, '系统繁忙'],
])('answers the reply %j with "%s"', async (reply, text) => {
  stubService(() => reply)
  const sheet = mount(PresetSheet, { props: { show: true, answerId: '1' } })
  await flushPromises()
  expect(sheet.text()).toContain(text)
})
