/*
 * Checks what a teacher is told after requesting a code, and that the countdown follows the clock
 * instead of counting ticks.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { shownToast, stubService } from '@/testSupport'
import { requestSmsCode, useCountdown } from './smsCode'

it.each([
  ['sent', () => ({ code: 200 }), true, '短信已发送', 0],
  ['refused', () => ({ code: 4001 }), false, '短信发送异常：4001', 0],
  // The field for it must be there when it arrives.
  ['maybe sent', () => undefined, true, undefined, 1],
])('a code that was %s', async (_, answer, mayArrive, told, asked) => {
  dialogs.toast = undefined
  stubService(answer)
  expect(await requestSmsCode('13800000001')).toBe(mayArrive)
  // `splice` empties the list of dialogs while counting them.
  expect([shownToast(), dialogs.modals.splice(0).length]).toEqual([told, asked])
})

it('counts down by the clock, even when timers were paused', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  // The countdown registers its cleanup with `onScopeDispose`, so it needs a scope outside a
  // component.
  const { secondsLeft, start } = scope.run(useCountdown)!
  expect(secondsLeft.value).toBe(0)
  start()
  expect(secondsLeft.value).toBe(60)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(59)

  // Moves the clock without firing timers: 59 - 40 leaves 19, and the next tick makes it 18.
  vi.setSystemTime(Date.now() + 40_000)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(18)
  vi.advanceTimersByTime(18_000)
  expect(secondsLeft.value).toBe(0)
  // The tick that reaches zero must also clear the interval.
  expect(vi.getTimerCount()).toBe(0)
  scope.stop()
})
