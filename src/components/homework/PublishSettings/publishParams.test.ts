/*
 * Checks which publish time an edited form keeps at 09:00 on 5 March: a stored 6 March gives way
 * to the new time, while 08:00 today or null counts as published.
 */
import { expect, it, vi } from 'vitest'
import { keepPublished, publishParamsOf } from './publishParams'

it.each([
  ['2026-03-06 08:00:00', '2026-03-07 08:00:00'],
  ['2026-03-05 08:00:00', '2026-03-05 08:00:00'],
  [null, null],
])('a homework of %s that was to come tomorrow comes at %s', (stored, publishTime) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-05 09:00') })
  const publish = publishParamsOf({ publishTime: '2026-03-07 08:00:00' })
  const kept = keepPublished({ publish }, { publishTime: stored })
  expect(kept.publish).toEqual({ ...publish, publishTime })
})
