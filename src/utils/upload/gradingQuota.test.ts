/*
 * Checks when the daily quota refuses work, and with which dialog title.
 */
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { canRegradeOne, isQuotaEnough } from './gradingQuota'

// A missing count lets two works through, as the service decides then.
it.each([
  [{ remainNum: 2 }, undefined],
  [{ remainNum: 1 }, '今日还能再批1次，本次需要2次'],
  [{ remainNum: 0 }, '今日批改次数已经用光啦~'],
  [{ remainNum: null }, undefined],
  [{}, undefined],
  [null, undefined],
])('with %j left, two works are refused with: %s', async (data, title) => {
  stubService(() => ({ code: 200, data }))
  expect(await isQuotaEnough(2)).toBe(!title)
  expect(dialogs.modals[0]?.title).toBe(title)
  // The result does not wait for the dialog, so it can be answered last.
  dialogs.modals[0]?.answer('dismissed')
})

// Here a missing count refuses and reads as 0, the opposite of the check above.
it.each([
  [{ remainNum: 1 }, undefined],
  [{ remainNum: 0 }, '今日还能再批0次，无法继续添加'],
  [{ remainNum: null }, '今日还能再批0次，无法继续添加'],
  [{}, '今日还能再批0次，无法继续添加'],
])('with %j left, a single work is refused with: %s', async (data, title) => {
  stubService(() => ({ code: 200, data }))
  expect(await canRegradeOne()).toBe(!title)
  expect(dialogs.modals[0]?.title).toBe(title)
  dialogs.modals[0]?.answer('dismissed')
})
