/*
 * Sends the same request five times through one task creator and compares the keys that went out.
 */
import { expect, it, vi } from 'vitest'
import * as api from '@/api/essays/customPolish'
import { taskCreator } from './createTask'

it('reuses the request key until the service has replied', async () => {
  const send = vi.spyOn(api, 'createPolishTask')
  const { createTask: create } = taskCreator('1')
  const wish = { polishTypes: ['Base' as const], require: '短一点' }

  send.mockRejectedValueOnce(new Error('offline'))
  await expect(create(wish)).rejects.toThrow()
  send.mockResolvedValue({ id: '9', status: 'Waiting', records: [] })
  await create(wish)
  await create(wish)
  send.mockRejectedValueOnce({ code: 1001, msg: '排队的人太多' })
  await create(wish).catch(() => {})
  await create(wish)

  // Call by call the keys are A, A, B, C, D, which makes four. The call that failed without a code
  // shares its key with the next one; a success and a coded refusal both end the reuse.
  const keys = send.mock.calls.map(([, { requestKey }]) => requestKey)
  expect(keys[1]).toBe(keys[0])
  expect(new Set(keys).size).toBe(4)
})
