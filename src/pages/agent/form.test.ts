/*
 * Fills in a tool's form, lets the session end while it is being sent, and opens the page again
 * after a new login. The stub serves the form but answers its submission with an expired session.
 * Since the first page is unmounted in between, the answers can come back only from what was
 * stored.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { AgentFormField } from '@/api/agents/forms'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import CheckboxMultiple from './components/form/CheckboxMultiple.vue'
import SingleChoose from './components/form/SingleChoose.vue'
import ToolForm from './form.vue'

const choices = ['导入', '朗读', '小结'].map((label) => ({ label }))
const form: AgentFormField[] = [
  { type: 'input', title: '课题' },
  { type: 'radio', title: '年级', options: choices },
  { type: 'checkbox', title: '重点', options: choices },
]

it('has the answers again when the session has ended before they were sent', async () => {
  const calls = stubService(({ path }) => {
    if (path.includes('/create/form/')) return { code: 2001, msg: '登录已过期' }
    return path.includes('/agent/') ? { code: 200, data: { name: '教案', form } } : { code: 500 }
  })
  async function open() {
    await openTestPage('/pages/agent/form?id=plan')
    // mount() stands outside the app's page stack, so the page that the hooks look up is provided
    // by hand.
    const page = mount(ToolForm, { global: { provide: { [pageKey as symbol]: topPage() } } })
    await flushPromises()
    return page
  }
  const session = { token: 'a', expireTime: Date.now() + 60_000, userInfo: { id: 1 } }
  useUserStore().setLoginInfo(session)
  const page = await open()
  await page.get('input').setValue('观潮')
  page.getComponent(SingleChoose).vm.$emit('update:modelValue', '导入')
  // Several choices travel as one string joined by '、'; further down they must come apart into two
  // again.
  page.getComponent(CheckboxMultiple).vm.$emit('update:modelValue', '朗读、小结')
  const generate = () => page.findAll('button').find((it) => it.text() === '一键生成')!
  await generate().trigger('click')
  // The refused submission logs the user out. Unmounting earlier could miss that moment.
  await expect.poll(() => useUserStore().isLogin).toBe(false)
  page.unmount()
  expect(calls.some(({ path }) => path.includes('/create/form/'))).toBe(true)

  // The same user with another token, as after a real login.
  useUserStore().setLoginInfo({ ...session, token: 'b' })
  const again = await open()
  await expect.poll(() => again.find('input').exists()).toBe(true)
  expect(again.get('input').element.value).toBe('观潮')
  expect(again.get('[aria-label="年级：导入"]')).toBeDefined()
  expect(again.findAll('[aria-label^=删除]').map((it) => it.text())).toEqual(['朗读', '小结'])
  again.unmount()
})
