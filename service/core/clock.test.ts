/*
 * With faked timers, a clock of speed 10 counts 3000 of its own milliseconds in 300 real ones, and
 * once stopped it drops the job still waiting.
 */
import { expect, it, vi } from 'vitest'
import { createClock } from './clock'

it('runs time and jobs at its own speed, and none after it has stopped', async () => {
  vi.useFakeTimers()
  const clock = createClock(10)
  const start = clock.now()
  const done: number[] = []
  clock.after(3000, () => done.push(clock.now() - start))
  clock.after(60_000, () => done.push(-1))
  await vi.advanceTimersByTimeAsync(300)
  expect(done).toEqual([3000])
  clock.stop()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(done).toEqual([3000])
})
