import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { isQuotaEnough } from './gradingQuota'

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
