/*
 * Checks that ids made within the same millisecond still differ and keep their format.
 */
import { expect, it } from 'vitest'
import { generateLocalId } from './localId'

it('never gives the same id twice', () => {
  const ids = Array.from({ length: 1000 }, generateLocalId)
  expect(new Set(ids).size).toBe(1000)
  // 13 digits of time, then a random number from 0 to 100.
  expect(ids.every((id) => /^o\d{14,16}$/.test(id))).toBe(true)
})
