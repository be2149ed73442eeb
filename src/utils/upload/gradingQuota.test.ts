import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { canRegradeOne, isQuotaEnough } from './gradingQuota'

it.each([
  [{ remainNum: 2 }, true],
  [{ remainNum: 1 }, false],
  [{ remainNum: null }, true],
  [{}, true],
  [null, true],
])('with %j left, two works may be graded: %s', async (data, isEnough) => {
  stubService(() => ({ code: 200, data }))
  expect(await isQuotaEnough(2)).toBe(isEnough)
  expect(dialogs.modals).toHaveLength(isEnough ? 0 : 1)
  dialogs.modals[0]?.answer('dismissed')
})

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
