/*
 * Runs the fake progress bar on a fake clock with a fixed random number, through a job that fails.
 */
import { expect, it, vi } from 'vitest'
import { useFakeProgress } from './useFakeProgress'

it('grows up to its limit, never past 100, and ends with the job', async () => {
  vi.useFakeTimers()
  vi.spyOn(Math, 'random').mockReturnValue(0.999)
  // A tick adds floor(0.999 × 8) = 7; 14 ticks make 98, because the limit of 97 is checked before
  // a step.
  const { isRunning, percent, follow } = useFakeProgress({ step: 7, limit: 97 })
  let fail = () => {}
  const job = follow(() => new Promise((_, reject) => (fail = () => reject(new Error('no reply')))))
  vi.advanceTimersByTime(1000)
  expect([isRunning.value, percent.value]).toEqual([true, 14])
  vi.advanceTimersByTime(60_000)
  expect(percent.value).toBe(98)

  fail()
  await expect(job).rejects.toThrow('no reply')
  expect(isRunning.value).toBe(false)
  expect(vi.getTimerCount()).toBe(0)
})
