import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useCountdown } from './smsCode'

it('counts down by the clock, even when timers were paused', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  const { secondsLeft, start } = scope.run(useCountdown)!
  expect(secondsLeft.value).toBe(0)
  start()
  expect(secondsLeft.value).toBe(60)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(59)

  vi.setSystemTime(Date.now() + 40_000)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(18)
  vi.advanceTimersByTime(18_000)
  expect(secondsLeft.value).toBe(0)
  expect(vi.getTimerCount()).toBe(0)
  scope.stop()
})
