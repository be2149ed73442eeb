/*
 * Checks that case and surrounding blanks don't matter and absent flags read as false.
 */
import { expect, it } from 'vitest'
import { readFlag } from './readFlag'

it('reads a flag in each form that the service sends', () => {
  expect([true, 1, '1', 'TRUE', ' yes '].every(readFlag)).toBe(true)
  expect([false, 0, '0', 'no', '', null, undefined].some(readFlag)).toBe(false)
})
