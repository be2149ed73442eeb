import { expect, it } from 'vitest'
import { isHandedInOnline, readSubmitType, takesReminder } from './submitTypes'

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

it('knows what pupils cannot hand in, and what they can be reminded of', () => {
  const types = ['无需在线提交', 4, '图片', '']
  expect(types.map(isHandedInOnline)).toEqual([false, false, true, true])
  expect(types.map(takesReminder)).toEqual([false, true, true, true])
})
