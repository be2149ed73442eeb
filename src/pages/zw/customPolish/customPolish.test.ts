import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import CustomPolish from './index.vue'

it.each([
  { reply: 'a refusal', answer: () => ({ code: 500, msg: '系统繁忙' }), asks: true },
  // She may leave to look whether it is being made.
  { reply: 'no reply', answer: () => new Response('', { status: 502 }), asks: false },
])('after $reply, leaving asks about the requirement: $asks', async ({ answer, asks }) => {
  await openTestPage('/pages/zw/customPolish/index?answerId=7&types=Polish')
  stubService(({ path }) =>
    path.includes('entry') ? { code: 200, data: { availableTypes: ['Polish'] } } : answer(),
  )
  const page = mount(CustomPolish, {
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { teleport: true } },
  })
  await flushPromises()
  expect(hasLayer()).toBe(false)
  await page.get('textarea').setValue('短一点')
  expect(hasLayer()).toBe(true)
  await page
    .findAll('button')
    .find((button) => button.text() === '生成修改稿')!
    .trigger('click')
  await flushPromises()
  dialogs.modals.splice(0)
  await flushPromises()
  expect(hasLayer()).toBe(asks)
})
