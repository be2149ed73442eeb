/*
 * Feeds the selection bar a series of choices, as a page would, and checks when its cancel button
 * asks first.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openTestPage } from '@/testSupport'
import BatchBar from './BatchBar.vue'

const everyone = Array.from({ length: 40 }, (_, index) => `${index}`)

// Five steps that add one pupil each bring up the question. Going from all 40 to 39 doesn't, nor
// do six new arrays with the same pupils, nor a choice that ends up empty.
it.each([
  ['two taps', [['0'], ['0', '1']], false],
  ['"select all" and a tap', [everyone, everyone.slice(1)], false],
  ['"select all" and reloads of the list', Array.from({ length: 6 }, () => [...everyone]), false],
  ['five pupils', [1, 2, 3, 4, 5].map((count) => everyone.slice(0, count)), true],
  [
    'five pupils who are dropped again',
    [1, 2, 3, 4, 5, 0].map((count) => everyone.slice(0, count)),
    false,
  ],
])('cancelling the choice asks after %s: %s', async (_, choices, asks) => {
  await openTestPage('/pages/homework/common/detail?homeworkId=1')
  const bar = mount(BatchBar, { props: { modelValue: [], candidates: everyone, action: '下一步' } })
  for (const modelValue of choices) await bar.setProps({ modelValue })
  await bar.findAll('.van-button')[0].trigger('click')
  // While the question is open, `cancel` has not been emitted yet.
  expect([dialogs.modals.splice(0).length, bar.emitted('cancel')?.length]).toEqual(
    asks ? [1, undefined] : [0, 1],
  )
})
