/*
 * Checks which rejected calls `anySuccess` turns into their data, and which it rejects again.
 */
import { expect, it } from 'vitest'
import { anySuccess } from './anySuccess'

it.each([
  [{ code: 0, data: { id: 1 } }, true],
  [{ code: 500, success: true, data: { id: 1 } }, true],
  [{ code: 0 }, false],
  [{ code: 500, data: { id: 1 } }, false],
  [new Error('no network'), false],
])('of the refusal %j, the data counts: %s', async (refusal, counts) => {
  const result = anySuccess(Promise.reject(refusal))
  if (counts) expect(await result).toEqual({ id: 1 })
  else await expect(result).rejects.toBe(refusal)
})
