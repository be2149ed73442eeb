/*
 * Checks the eased values between two data sets and the repeating timer.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { getTransitionData, useSteps } from './animation'

// Half of the time is 0.5 * (2 - 0.5) = 0.75 of the way, so 10 to 20 shows 17.5.
it.each([
  [
    [10, 20],
    [20, 10],
    [17.5, 12.5],
  ],
  [[10], [20, 30], [17.5, 25]],
  [[10, 20], [20], [17.5]],
  // A missing value has no place, nor has a new one anything to come from.
  [[null], [8], [8]],
  [[8], [null], [null]],
  [[], [5, null], [5, null]],
])('moves %j half of the time towards %j', (old, now, shown) => {
  expect(getTransitionData(old, now, 0.5)).toEqual(shown)
})

it('runs its steps once at a time, and ends them with the component', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  const step = vi.fn(() => true)
  const start = scope.run(() => useSteps(step))!
  start()
  start()
  vi.advanceTimersByTime(32)
  // Two starts make two immediate steps, but one timer survives and adds two more.
  expect(step).toHaveBeenCalledTimes(4)
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})
