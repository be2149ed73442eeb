/*
 * Checks whether a number of gradings passes against the count that the service reports, and when
 * the popup explains a refusal. The count is loaded on mounting, so the tests flush promises
 * before they call `valid`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import PopupCard from '@/components/ui/PopupCard.vue'
import QuotaPrompt from './QuotaPrompt.vue'

const isOpen = (quota: ReturnType<typeof mount>) =>
  quota.findAllComponents({ name: 'van-popup' }).some((popup) => popup.props('show'))

// An unknown count, undefined or null, lets even 100 pass, whereas 0 is a real count and refuses
// 1.
it.each([
  { left: 0, wanted: 0, passes: true },
  { left: 0, wanted: 1, passes: false },
  { left: 3, wanted: 3, passes: true },
  { left: 3, wanted: 4, passes: false },
  { left: undefined, wanted: 100, passes: true },
  { left: null, wanted: 100, passes: true },
])('with $left gradings left, $wanted pass: $passes', async ({ left, wanted, passes }) => {
  stubService(() => ({ code: 200, data: { remainNum: left } }))
  const quota = mount(QuotaPrompt)
  await flushPromises()
  // With `false` the answer is the same but no popup opens, so this call has to come before the
  // one that may open it.
  expect(quota.vm.valid(wanted, false)).toBe(passes)
  await flushPromises()
  expect(isOpen(quota)).toBe(false)
  expect(quota.vm.valid(wanted)).toBe(passes)
  await flushPromises()
  expect(isOpen(quota)).toBe(!passes)
  // Whoever believed that none were left would give up her photos.
  const title = left ? '今日还能再批3次，本次需要4次' : '今日批改次数已经用光啦~'
  if (!passes) expect(quota.getComponent(PopupCard).vm.$attrs['aria-label']).toBe(title)
})

it('keeps the count when the service does not answer', async () => {
  let isOffline = false
  stubService(() => {
    if (isOffline) throw new Error('offline')
    return { code: 200, data: { remainNum: 2 } }
  })
  const quota = mount(QuotaPrompt)
  await flushPromises()
  isOffline = true
  await quota.vm.refreshRemainNum()
  // Still measured against 2. Had the failed refresh made the count unknown, 3 would pass.
  expect(quota.vm.valid(3)).toBe(false)
})
