import { expect, it } from 'vitest'
import { readFlag } from './readFlag'

it('reads a flag in each form that the service sends', () => {
  expect([true, 1, '1', 'TRUE'].map(readFlag)).toEqual([true, true, true, true])
  expect([false, 0, '0', 'yes', '', null, undefined].some(readFlag)).toBe(false)
})
