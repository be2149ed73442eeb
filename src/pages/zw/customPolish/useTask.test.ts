/*
 * Follows a polled task on fake timers, so that waits of seconds pass at once and calls can be
 * counted at exact moments. The stubbed service gives its replies in order and then repeats the
 * last one. The tests cover when polling starts, when it ends, and how it resumes after a refusal.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import type { PolishTask } from '@/api/essays/customPolish'
import { stubService } from '@/testSupport'
import { useTask } from './useTask'

/** Follows a task; `replies` are the service's answers in turn, the last one for ever. */
async function follow(initialTask: Partial<PolishTask>, replies: object[]) {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const calls = stubService(() => (replies.length > 1 ? replies.shift() : replies[0]))
  // The composable runs outside a component, so it gets a scope of its own, which is stopped when
  // the test finishes.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const onMissing = vi.fn()
  const followed = scope.run(() => useTask('7', { initialTask, onMissing }))!
  // Advancing by zero milliseconds lets the first poll and its promises settle.
  await vi.advanceTimersByTimeAsync(0)
  return { ...followed, calls, onMissing }
}

const running = { code: 200, data: { id: '1', status: 'Running', records: [] } }

it('takes a task without a status as ended', async () => {
  const data = { id: '1', records: [{ id: '2', polishType: 'Base', generationStatus: 'Success' }] }
  const { calls, isLoaded, records } = await follow({ id: '1' }, [{ code: 200, data }])
  // The missing status is stored as an empty string, which counts as loaded but not as running.
  // Ten seconds later there is still just the first call.
  await vi.advanceTimersByTimeAsync(10_000)
  expect([isLoaded.value, records.value.length, calls.length]).toEqual([true, 1, 1])
})

it('first asks for a new task three seconds after it was created', async () => {
  // The status Success would normally end the polling. The creation reply serves as the first poll
  // whatever its status, so the service is still asked after the wait.
  const created: Partial<PolishTask> = { id: '1', status: 'Success', records: [] }
  const { calls, task } = await follow(created, [running])
  expect(calls).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(3000)
  expect([calls.length, task.value.status]).toEqual([1, 'Running'])
})

it('offers a retry when the service refuses to tell more about a running task', async () => {
  const refusal = { code: 500, msg: '系统繁忙' }
  const { calls, hasFailed, refresh } = await follow({ id: '1' }, [running, refusal, running])
  await vi.advanceTimersByTimeAsync(10_000)
  // The task was last seen running and then refused, which makes `hasFailed` true. Polling has
  // stopped as well: two calls in ten seconds. `refresh` clears the failure and asks a third time.
  expect([hasFailed.value, calls.length]).toEqual([true, 2])
  refresh()
  await vi.advanceTimersByTimeAsync(0)
  expect([hasFailed.value, calls.length]).toEqual([false, 3])
})
