/*
 * Deletes an account through the page, from the button over the confirmation to the code, and
 * checks that the token and the stored pictures are gone, whether the service confirms or the
 * connection breaks.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, shownToast, storedValues, stubService } from '@/testSupport'
import SmsCode from './components/SmsCode.vue'
import AccountPage from './index.vue'

it.each([
  ['', () => ({ code: 200 })],
  [
    ', also when the reply got lost',
    () => {
      throw new Error('the line is cut')
    },
  ],
])('leaves nothing of a deleted teacher on the phone%s', async (_, answer) => {
  await openTestPage('/pages/my/info/index')
  // The sign-out that follows must not reach other tests.
  vi.useFakeTimers()
  const user = useUserStore()
  const expireTime = Date.now() + 3_600_000
  user.setLoginInfo({ token: 't', expireTime, userInfo: { id: 1, phone: '13900000000' } as never })
  storedValues.set('imgList', ['picture'])
  // Only the deletion gets the case's answer; any other request is answered as for an unknown
  // teacher.
  stubService(({ path }) => (path.endsWith('/deleteUser') ? answer() : { code: 2001 }))
  const page = mount(AccountPage, {
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { SmsCode: true } },
  })
  await page.get('.delete').trigger('click')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // The form is a stub, so its event is raised by hand.
  page.getComponent(SmsCode).vm.$emit('handleBindPhone', { phone: '13900000000', smsCode: '1234' })
  await flushPromises()
  expect(shownToast()).toBe('账号已注销')
  // If she goes back at once, the tab there asks for the teacher, whom the service no longer knows.
  await user.updateUserInfo()
  // Still empty after the refused update, which must not bring the teacher back.
  expect([user.token, storedValues.get('imgList')]).toEqual(['', undefined])
})
