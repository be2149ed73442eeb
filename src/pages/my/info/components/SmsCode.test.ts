/*
 * Checks which phone number the form hands over with the code. The given number and the account's
 * differ, so the result shows which was taken.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/modules/user'
import SmsCode from './SmsCode.vue'

it.each([
  { isShowPhone: true, proven: '13800000001' },
  { isShowPhone: false, proven: '13900000000' },
])('begins with the given number; without a field, the account’s own counts', async (given) => {
  const expireTime = Date.now() + 3_600_000
  const userInfo = { id: 1, phone: '13900000000' } as never
  useUserStore().setLoginInfo({ token: 't', expireTime, userInfo })
  const props = { phone: '13800000001', isShowPhone: given.isShowPhone }
  const form = mount(SmsCode, { props })
  // The code is the last field, whether or not the phone field comes before it.
  await form.findAll('input').at(-1)!.setValue('1234')
  await form.get('form').trigger('submit')
  expect(form.emitted('handleBindPhone')).toEqual([[{ phone: given.proven, smsCode: '1234' }]])
})
