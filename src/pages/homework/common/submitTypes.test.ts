/*
 * Reads submit types from names, labels, aliases and codes counted from 1, so that 9 is past the
 * last.
 */
import { expect, it } from 'vitest'
import { readSubmitType } from './submitTypes'

it.each([
  ['ONSITE_CHECK', 'ONSITE_CHECK'],
  [4, 'ONSITE_CHECK'],
  ['8', 'UNLIMITED'],
  [' 录音 ', 'AUDIO'],
  ['FILE', 'ELECTRONIC_FILE'],
  [9, undefined],
  ['', undefined],
  [null, undefined],
])('reads how pupils hand in: %j is %s', (given, type) => {
  expect(readSubmitType(given)).toBe(type)
})
